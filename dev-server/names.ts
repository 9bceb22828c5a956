import type { Endpoint } from '../src/api/endpoint'
import { pathOf } from './path'

/** What the app calls an address: its endpoint functions and the keys of the address table. */
const names = new Map<string, string[]>()

const add = (key: string, name: string) => {
  const there = names.get(key)
  if (!there) names.set(key, [name])
  else if (!there.includes(name)) there.push(name)
}

export async function loadNames(): Promise<void> {
  const tables = import.meta.glob<Record<string, string>>('../src/api/registry/*.ts')
  const texts = import.meta.glob<string>('../src/api/*.ts', { query: '?raw', import: 'default' })
  const modules = import.meta.glob<Record<string, Partial<Endpoint>>>('../src/api/*.ts')
  for (const load of Object.values(tables))
    for (const [key, address] of Object.entries(await load())) add(pathOf(address), key)
  for (const [file, load] of Object.entries(modules)) {
    // The folder also holds the request layer, which needs a browser.
    if (!(await texts[file]!()).includes("import { endpoint } from './endpoint'")) continue
    for (const [name, { method, address }] of Object.entries(await load()))
      if (method && address) add(`${method} ${pathOf(address)}`, name)
  }
}

/** The functions' names, then those keys of the address table that aren't among them. */
export function namesOf(method: string, address: string): string[] {
  const path = pathOf(address)
  return [...new Set([...(names.get(`${method} ${path}`) ?? []), ...(names.get(path) ?? [])])]
}
