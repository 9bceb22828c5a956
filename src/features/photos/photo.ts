import type { SentFilm } from '@/api/films'

/** A photo or a film, mostly for a step of an order. */
export interface NewPhoto {
  /** What follows once it is stored: see `photoKind`. Without one it proves its step. */
  kind?: string
  /** What its kind wants to know. */
  more?: Record<string, unknown>
  /** It is a film of this title. */
  film?: { title: string }
  /** The photo itself, or where it already lies on the phone; from there the queue takes it away once it is sent. */
  blob?: Blob
  path?: string
  /** Chosen from the album, as large as the phone took it. */
  large?: true
  /** A small version for lists, where there is one already. */
  thumb?: Blob
  /** Who took it, where somebody else may have logged in since; else it is the user's. */
  owner?: string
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

export const STATUS = { sending: 0, sent: 1, failed: 2 } as const

/** A photo in the queue, as it stands on disk. It counts as sent when the server has both file and result. */
export interface QueuedPhoto extends Omit<NewPhoto, 'blob' | 'path' | 'thumb'> {
  /** A film that is in the cloud waits for its cover. */
  film?: { title: string } & Partial<SentFilm>
  /** When it came, in milliseconds; no two are the same. */
  id: number
  /** The user whose photo it is. Nobody else sees or sends it. */
  owner: string
  /** Empty once it is sent and the phone has its room back. */
  imgPath: string
  fileName: string
  fileSize: string
  /** A small version for lists. */
  thumbnail?: string
  status: (typeof STATUS)[keyof typeof STATUS]
  /** Why it failed, in words for the user. */
  error?: string
  /** The app was killed before the photo was on disk: only its entry is left, to tell the user. */
  lost?: true
  /** What the server has stored it as. */
  file?: { attachCode: string; thumbUrl: string }
  /** With these the server stores file and result once, however often they are sent. */
  uploadId: string
  resultId: string
  sentAt?: number
}
