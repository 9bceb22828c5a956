import { storage } from '@/platform/storage'

/**
 * Who approves an invitation also has to add its person, which may fail or be cut off. Until it is done the phone
 * remembers that, beyond a restart.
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
