import { storage } from '@/platform/storage'
import { STATUS, type QueuedPhoto } from './photo'

declare module '@/platform/storage' {
  interface StoredValues {
    /** So many photos and films waited on this phone when the last login ended. */
    photosLeft: number
  }
}

/** Begins the key of each photo's entry. */
export const beginning = 'sop_upload_img_info '

/** For the login page, which has no time to look for them. */
export function noteWaiting(): void {
  const photos = storage.keys().filter((key) => key.startsWith(beginning))
  const left = photos.filter((key) => storage.get<QueuedPhoto>(key)!.status !== STATUS.sent).length
  storage.set('photosLeft', left)
}
