import { schemas, stateOfTypes } from '../scripts/schemas.mjs'
import { convert, type Schema } from './convert'
import { remembered } from './store'

// Validates each call by the types that app and server share (read by scripts/read-schemas.mjs): a list where a text is due
// is refused before any handler runs. Handlers still check the user's rights, and what the values mean.

const known = () => remembered('schemas', () => ({ state: '', all: {} as Record<string, Schema[]> }))

/** Reads the types again when they have changed. This takes a second, during which the former schema counts. */
export async function loadSchemas(): Promise<void> {
  const state = stateOfTypes()
  if (known().state === state) return
  const taken = schemas(state).then(({ asked }) => void Object.assign(known(), { state, all: asked }))
  if (!known().state) await taken
}

/** The schemas of an endpoint's data, one for each way of calling it; null for an endpoint without a declared type. */
export const schemasOf = (name: string): Schema[] => known().all[name] ?? [null]

/**
 * Validates and converts the data of a call by the schemas of all endpoints that share its address; refuses it when
 * none fits.
 */
export function validate<T>(names: string[], data: T, isWritten = false): T {
  const schemas = names.flatMap(schemasOf)
  if (!schemas.length || schemas.includes(null)) return data
  const refusals: unknown[] = []
  for (const schema of schemas)
    try {
      return convert(schema, data, '', isWritten) as T
    } catch (refusal) {
      refusals.push(refusal)
    }
  throw refusals[0]
}
