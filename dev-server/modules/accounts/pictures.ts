import { madeFile } from '../files'
import type { Drawing } from '../files/drawings'
import { collection } from '../../store'

const drawn = collection<{ id: string; code: string }>('drawn')

/** The file code of a picture that is drawn when it is first requested, and then stays the same. */
export const drawnOnce = (id: string, picture: Drawing): string =>
  (drawn.get(id) ?? drawn.add({ id, code: madeFile(`${id}.jpg`, { picture }).attachCode })).code
