import { refuse } from '../../on'
import { users } from '../../who'
import { keepers, storedFiles } from '../files'
import { administers } from './record'

/** The rule for documents that only the person himself and his provider's administrators can open. */
const PAPERS = 'papers'

keepers.set(PAPERS, ({ owner }, userId) => {
  const [reader, person] = [users.get(userId), users.get(owner)]
  return owner === userId || (!!reader && !!person && administers(reader, person))
})

/** The rule for files that only their owner can open. */
export const OWN = 'own'
keepers.set(OWN, ({ owner }, userId) => owner === userId)

/** Protects pictures that a person has submitted. They must be his own uploads. */
export function protectUploads(userId: string, ...codes: string[]): void {
  const files = codes.map((code) => {
    const file = storedFiles.get(code)
    return file?.owner === userId ? file : refuse('照片已失效，请重新上传')
  })
  for (const file of files) Object.assign(file, { guarded: true, keeper: PAPERS })
}
