import { pushViewCount } from '@/api/feeds'
import { mayBrowse } from './policy'

let asking = false

/**
 * Opens a post of the community after the user has accepted its terms, and counts the visit. A second tap meanwhile is
 * ignored.
 */
export async function browse(objectId: string, open: () => void): Promise<void> {
  if (asking) return
  asking = true
  const may = await mayBrowse().finally(() => (asking = false))
  if (!may) return
  open()
  pushViewCount({ objectId }, { quiet: true }).catch(() => {})
}
