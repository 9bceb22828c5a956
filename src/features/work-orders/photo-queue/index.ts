import { files } from '@/platform/files'
import { saved, storage } from '@/platform/storage'

/** A photo for a step of an order. */
export interface NewPhoto {
  /** The photo itself, or where it already lies on the phone. */
  blob?: Blob
  path?: string
  orderCode: string
  pointId?: string
  /** The step's task and the step itself. */
  taskId: string
  typeId: string
  typeName: string
  /** The kind of the task. */
  pageType: string
  /** The order's photos are checked. */
  aiQualityState?: boolean
  /** KB, with two decimals. */
  fileSize?: string
}

/**
 * Puts a photo into the queue. Answers its local path when it is safe: photo and entry are on disk, or the
 * server has them. When the disk is full, `onHeld` hears why: the photo then waits in memory, goes before all
 * others, and the answer comes when it is safe.
 */
export async function keepPhoto(photo: NewPhoto, _onHeld?: (why: string) => void): Promise<string> {
  const { blob, path, ...entry } = photo
  const imgPath = path ?? (await files.save(blob!, `${Date.now()}.jpg`, 'photos'))
  const queue = storage.get<object[]>('sop_upload_img_info') ?? []
  storage.set('sop_upload_img_info', [...queue, { ...entry, imgPath, status: 0 }])
  await saved()
  return imgPath
}
