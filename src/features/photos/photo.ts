import type { SentFilm } from '@/api/films'

/** A photo or a film, mostly for a step of an order. */
export interface NewPhoto {
  /** What happens after the upload: see `photoKind`. By default the photo is added to its step. */
  kind?: string
  /** Further data for the kind's function. */
  more?: Record<string, unknown>
  /** Set if it is a film. */
  film?: { title: string }
  /** The photo itself, or its path if it is already on the phone. The queue deletes that file after sending it. */
  blob?: Blob
  path?: string
  /** The photo is from the album in its original size, so it is compressed before sending. */
  large?: true
  /** A thumbnail, if there is one already. */
  thumb?: Blob
  /** The id of the user who took it, in case somebody else has logged in since; by default the current user. */
  owner?: string
  orderCode: string
  pointId?: string
  /** The ids of the step's task and of the step. */
  taskId: string
  typeId: string
  typeName: string
  /** The kind of the task. */
  pageType: string
  /** Whether the order's photos get an AI quality check. */
  aiQualityState?: boolean
  /** In KB, with two decimals. */
  fileSize?: string
}

export const STATUS = { sending: 0, sent: 1, failed: 2 } as const

/**
 * A photo in the queue, as it is stored on disk. It counts as sent when the server has stored the file and has done
 * what its kind asks for.
 */
export interface QueuedPhoto extends Omit<NewPhoto, 'blob' | 'path' | 'thumb'> {
  /** With the result of the film's upload, while its cover is still missing. */
  film?: { title: string } & Partial<SentFilm>
  /** The time at which it was added, in milliseconds; made unique. */
  id: number
  /** The id of the user who took it. Other users of the phone don't see it and don't send it. */
  owner: string
  /** Empty after the photo was sent and its file deleted. */
  imgPath: string
  fileName: string
  fileSize: string
  /** The path of the thumbnail. */
  thumbnail?: string
  status: (typeof STATUS)[keyof typeof STATUS]
  /** Why it failed, as a text for the user. */
  error?: string
  /** The app was killed before the file was on disk. Only the entry is left, so that the user can be told. */
  lost?: true
  /** It is only in memory, since the disk is full. If the app is killed now, it may have been sent all the same. */
  unsure?: true
  /** The file as the server has stored it. */
  file?: { attachCode: string; thumbUrl: string }
  /**
   * The request ids of the upload and of what follows it: repeated requests with the same id have no further effect.
   */
  uploadId: string
  resultId: string
  sentAt?: number
}
