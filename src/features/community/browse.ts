import { pushViewCount } from '@/api/ecologicalCommunity'
import { mayBrowse } from './policy'

/** Opens something of the community, by its number, once the user may; and counts that. */
export async function browse(objectId: string, open: () => void): Promise<void> {
  if (!(await mayBrowse())) return
  open()
  pushViewCount({ objectId }, { quiet: true }).catch(() => {})
}
