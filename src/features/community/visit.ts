import { storage } from '@/platform/storage'
import { session } from '@/session'
import type { LastVisit } from './declarations'

/** What the community showed at this user's last visit. The next start shows it first. */
export const lastVisit = (): LastVisit | undefined => {
  const kept = storage.get('communityVisit')
  return kept?.owner === session.user.userAccount ? kept : undefined
}

export function keepVisit(news: Partial<LastVisit>): void {
  const empty: LastVisit = {
    owner: session.user.userAccount,
    channels: [],
    hot: [],
    circles: [],
    posts: [],
  }
  storage.set('communityVisit', { ...empty, ...lastVisit(), ...news })
}
