import { storage } from '@/platform/storage'
import { session } from '@/session'

type Consent = 'isShowDkPopE' | 'isShowSKPopE'

/** What somebody has agreed to holds for him alone, not for the phone's next user. */
const agreed = (to: Consent): string[] => [storage.get(to) ?? []].flat()

export const hasAgreed = (to: Consent): boolean => agreed(to).includes(session.user.id)
export const agree = (to: Consent): void => storage.set(to, [...new Set([...agreed(to), session.user.id])])
