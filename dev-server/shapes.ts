import { schemas, stateOfTypes } from '../scripts/schemas.mjs'
import { ofKind, type Kind } from './kinds'
import { remembered } from './store'

// Validates each call by the types that app and server share (read by scripts/shapes.mjs): a list where a text is due
// is refused before any handler runs. Handlers still check the user's rights, and what the values mean.

const known = () => remembered('shapes', () => ({ state: '', all: {} as Record<string, Kind[]> }))

/** Reads the types again when they have changed. This takes a second, during which the former schema counts. */
export async function loadShapes(): Promise<void> {
  const state = stateOfTypes()
  if (known().state === state) return
  const taken = schemas(state).then(({ asked }) => void Object.assign(known(), { state, all: asked }))
  if (!known().state) await taken
}

/** The schemas of an endpoint's data, one for each way of calling it; null for an endpoint without a declared type. */
export const shapesOf = (name: string): Kind[] => known().all[name] ?? [null]

/**
 * Validates and converts the data of a call by the schemas of all endpoints that share its address; refuses it when
 * none fits.
 */
export function inShape<T>(names: string[], data: T, isWritten = false): T {
  const shapes = names.flatMap(shapesOf)
  if (!shapes.length || shapes.includes(null)) return data
  const refusals: unknown[] = []
  for (const shape of shapes)
    try {
      return ofKind(shape, data, '', isWritten) as T
    } catch (refusal) {
      refusals.push(refusal)
    }
  throw refusals[0]
}
