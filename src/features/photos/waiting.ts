/** The number of photos that haven't been sent. It is apart from the queue, which the login page doesn't load. */
import { storage } from '@/platform/storage'
import { STATUS, type QueuedPhoto } from './photo'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The number of photos and films that hadn't been sent when the user was logged out. */
    photosLeft: number
  }
}

/** The prefix of the storage keys of all entries. */
export const keyPrefix = 'sop_upload_img_info '

/** Stores how many photos are left, so that the login page can show the number without loading the queue. */
export function storeWaitingCount(): void {
  const photos = storage.keys().filter((key) => key.startsWith(keyPrefix))
  const left = photos.filter((key) => storage.get<QueuedPhoto>(key)!.status !== STATUS.sent).length
  storage.set('photosLeft', left)
}
