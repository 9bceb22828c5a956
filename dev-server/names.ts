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
  // Not the whole folder: it also holds the request layer, which needs a browser.
  const modules = import.meta.glob<Record<string, Partial<Endpoint>>>([
    '../src/api/{bill,common,contract,ecologicalCommunity,economic,engineer,im,implement,knowledge}.ts',
    '../src/api/{materials,notice,onSite,order,personalCenter,serviceBid,smTask,subOrder,user}.ts',
    '../src/api/{place,wmcamera,workspace}.ts',
  ])
  const load = <T>(files: Record<string, () => Promise<T>>) =>
    Promise.all(Object.values(files).map((one) => one()))
  const [keys, endpoints] = await Promise.all([load(tables), load(modules)])
  for (const table of keys) for (const [key, address] of Object.entries(table)) add(pathOf(address), key)
  for (const functions of endpoints)
    for (const [name, { method, address }] of Object.entries(functions))
      if (method && address) add(`${method} ${pathOf(address)}`, name)
}

/** The functions' names, then those keys of the address table that aren't among them. */
export function namesOf(method: string, address: string): string[] {
  const path = pathOf(address)
  return [...new Set([...(names.get(`${method} ${path}`) ?? []), ...(names.get(path) ?? [])])]
}

/** Every name that a fault can be set on. */
export const allNames = () => [...new Set([...names.values()].flat())].sort()
