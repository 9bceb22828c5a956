import { storage } from '@/platform/storage'

/**
 * Approving an invitation takes two requests: the approval, and adding the person to the team. The phone stores which
 * persons are still to be added, in case the second request fails or the app is closed.
 */
export const isToAdd = (id: string): boolean => !!storage.get('imApproved')?.includes(id)

export function rememberToAdd(id: string): void {
  if (!isToAdd(id)) storage.set('imApproved', [...(storage.get('imApproved') ?? []), id])
}
export const forgetToAdd = (id: string): void =>
  storage.set(
    'imApproved',
    (storage.get('imApproved') ?? []).filter((one) => one !== id),
  )
