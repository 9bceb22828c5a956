import { pushViewCount } from '@/api/feeds'
import { mayBrowse } from './policy'

let asking = false

/**
 * Opens something of the community, by its number, once the user may; and counts that. Whoever taps again while he
 * is asked, or the line is slow, doesn't open it twice.
 */
export async function browse(objectId: string, open: () => void): Promise<void> {
  if (asking) return
  asking = true
  const may = await mayBrowse().finally(() => (asking = false))
  if (!may) return
  open()
  pushViewCount({ objectId }, { quiet: true }).catch(() => {})
}
