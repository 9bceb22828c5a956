import { refuse } from '../../on'
import { users } from '../../who'
import { keepers, storedFiles } from '../files'
import { administers } from './record'

/** Papers open to whose they are, and to the administrators of his provider. */
const PAPERS = 'papers'

keepers.set(PAPERS, ({ owner }, userId) => {
  const [reader, person] = [users.get(userId), users.get(owner)]
  return owner === userId || (!!reader && !!person && administers(reader, person))
})

/** What opens to nobody but its owner. */
export const OWN = 'own'
keepers.set(OWN, ({ owner }, userId) => owner === userId)

/** Locks away pictures that a person has handed in: he must have uploaded them himself. */
export function lockAway(userId: string, ...codes: string[]): void {
  const files = codes.map((code) => {
    const file = storedFiles.get(code)
    return file?.owner === userId ? file : refuse('照片已失效，请重新上传')
  })
  for (const file of files) Object.assign(file, { guarded: true, keeper: PAPERS })
}
