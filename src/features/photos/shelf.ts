import { now } from '@/lib/time'
import { files } from '@/platform/files'
import { compress, makeThumbnail } from '@/platform/pictures'
import { saved, storage } from '@/platform/storage'
import { STATUS, type QueuedPhoto } from './photo'

/**
 * Photos and their entries on disk. An entry is there before its photo and says where that will lie, so a kill at
 * any moment leaves no photo of which nobody knows where it belongs.
 */
const beginning = 'sop_upload_img_info '
const photoFolder = 'photos'
const thumbnailFolder = 'thumbnails'
const day = 86_400_000

/** The entries of everybody who uses this phone. */
const everybodys = (): QueuedPhoto[] =>
  storage
    .keys()
    .filter((key) => key.startsWith(beginning))
    .map((key) => storage.get<QueuedPhoto>(key)!)

export const photosOn = (owner: string): QueuedPhoto[] =>
  everybodys()
    .filter((photo) => photo.owner === owner)
    .sort((a, b) => a.id - b.id)

let lastId = 0

/** The time, but never one that another photo has: a clock can be set back. */
export function newId(): number {
  lastId ||= Math.max(0, ...everybodys().map(({ id }) => id))
  return (lastId = Math.max(lastId + 1, now()))
}

export const note = (photo: QueuedPhoto): void => storage.set(beginning + photo.id, photo)
export const remove = ({ id }: QueuedPhoto): void => storage.remove(beginning + id)

/** Settles when photo and entry are on disk. */
export async function put(photo: QueuedPhoto, blob?: Blob): Promise<void> {
  const imgPath = blob ? files.pathOf(photo.fileName, photoFolder) : photo.imgPath
  note({ ...photo, imgPath })
  await saved()
  if (!blob) return
  photo.imgPath = await files.save(blob, photo.fileName, photoFolder)
  if (photo.imgPath === imgPath) return
  note(photo)
  await saved()
}

const making = new Map<number, Promise<void>>()

/** Sees to it that the photo has a small version, as far as that can be had. */
export function ensureThumbnail(photo: QueuedPhoto, thumb?: Blob): Promise<void> {
  if (photo.thumbnail || !photo.imgPath) return Promise.resolve()
  const make = () =>
    thumb ? files.save(thumb, photo.fileName, thumbnailFolder) : makeThumbnail(photo.imgPath, thumbnailFolder)
  const made =
    making.get(photo.id) ??
    make()
      .then((path) => {
        photo.thumbnail = path
        note(photo)
      })
      .catch(() => {})
      .finally(() => making.delete(photo.id))
  making.set(photo.id, made)
  return made
}

/** Makes a photo from the album lighter, for a weak signal. The album has the large one. */
export async function lighten(photo: QueuedPhoto): Promise<void> {
  await ensureThumbnail(photo)
  const large = photo.imgPath
  photo.imgPath = await compress(large).catch(() => large)
  delete photo.large
  note(photo)
  if (photo.imgPath !== large)
    await saved().then(
      () => files.remove(large),
      () => {},
    )
}

/** Gives the room of a sent photo back. Its small version stays for a while. */
export async function free(photo: QueuedPhoto): Promise<void> {
  await ensureThumbnail(photo)
  // Were the photo gone before its entry says that it is sent, it would look lost after a kill. Only on a full
  // disk it must go first, to make room for the entry.
  await saved().catch(() => {})
  await files.remove(photo.imgPath)
  photo.imgPath = ''
  note(photo)
}

export const isOver = ({ status, sentAt = 0 }: QueuedPhoto) => status === STATUS.sent && now() - sentAt > day

/** Clears away what nobody needs any more, and what a kill in the midst of something left behind. */
export async function clear(): Promise<void> {
  for (const photo of everybodys()) if (isOver(photo)) remove(photo)
  const found = [...(await files.list(photoFolder)), ...(await files.list(thumbnailFolder))]
  const needed = new Set(
    everybodys().flatMap(({ status, imgPath, thumbnail }) => [
      status === STATUS.sent ? '' : imgPath,
      thumbnail,
    ]),
  )
  for (const { path, time } of found)
    // A small version is there a moment before its entry says so.
    if (!needed.has(path) && Date.now() - time > 3_600_000) await files.remove(path)
}
