import { storage } from '@/platform/storage'
import { session } from '@/session'

type Consent = 'isShowDkPopE' | 'isShowSKPopE'

/** The ids of the users who have agreed, since several people may use the phone. */
const agreed = (to: Consent): string[] => [storage.get(to) ?? []].flat()

export const hasAgreed = (to: Consent): boolean => agreed(to).includes(session.user.id)
export const agree = (to: Consent): void => storage.set(to, [...new Set([...agreed(to), session.user.id])])
