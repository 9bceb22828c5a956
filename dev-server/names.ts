import type { Endpoint } from '../src/api/endpoint'
import { pathOf } from './path'

/** The names of the endpoint functions by address, for the console, the page `/dev` and the switches. */
const names = new Map<string, string[]>()

export async function loadNames(): Promise<void> {
  // Without the request layer, which needs a browser.
  const modules = import.meta.glob<Record<string, Partial<Endpoint>>>([
    '../src/api/*.ts',
    '!../src/api/*.test.ts',
    '!../src/api/{failure,films,findAddress,headers,once,password,renewal,request,sendFile,token,uploadAll}.ts',
  ])
  for (const functions of await Promise.all(Object.values(modules).map((load) => load())))
    for (const [name, { method, address }] of Object.entries(functions)) {
      if (!method || !address) continue
      const key = `${method} ${pathOf(address)}`
      names.set(key, [...new Set(names.get(key)).add(name)])
    }
}

export const namesOf = (method: string, address: string): string[] =>
  names.get(`${method} ${pathOf(address)}`) ?? []

/** All names for which a fault can be set. */
export const allNames = () => [...new Set([...names.values()].flat())].sort()
