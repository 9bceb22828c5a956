import { reactive } from 'vue'
import { DAY, HOUR, now } from '@/lib/time'
import { files } from '@/platform/files'
import { frameOf } from '@/platform/films'
import { compress, makeThumbnail } from '@/platform/pictures'
import { saved, storage, storageIsWhole } from '@/platform/storage'
import { STATUS, type QueuedPhoto } from './photo'
import { beginning } from './waiting'

/**
 * Photos and their entries on disk. An entry is there before its photo and says where that will lie, so a kill at
 * any moment leaves no photo of which nobody knows where it belongs.
 */
const photoFolder = 'photos'
const thumbnailFolder = 'thumbnails'

/**
 * One object for each photo, as long as the app lives: what a login has begun with it may end under the next one,
 * which then knows of it.
 */
const living = new Map<string, QueuedPhoto>()

function photoAt(key: string): QueuedPhoto {
  const photo = living.get(key) ?? reactive(storage.get<QueuedPhoto>(key)!)
  living.set(key, photo)
  return photo
}

/** The photos of everybody who uses this phone. */
const everybodys = (): QueuedPhoto[] =>
  storage
    .keys()
    .filter((key) => key.startsWith(beginning))
    .map(photoAt)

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

/** Writes down how the photo stands. */
export function note(photo: QueuedPhoto, imgPath = photo.imgPath): void {
  living.set(beginning + photo.id, photo)
  storage.set(beginning + photo.id, { ...photo, imgPath })
}

export function remove({ id }: QueuedPhoto): void {
  storage.remove(beginning + id)
  living.delete(beginning + id)
}

/** A hundred photos may come from the album together: all entries at once, then one photo after the other. */
let copying: Promise<unknown> = Promise.resolve()

/** Settles when photo and entry are on disk. */
export async function put(photo: QueuedPhoto, blob?: Blob): Promise<void> {
  const imgPath = blob ? files.pathOf(photo.fileName, photoFolder) : photo.imgPath
  note(photo, imgPath)
  await saved()
  if (!blob) return
  const copied = copying.then(() => files.save(blob, photo.fileName, photoFolder))
  copying = copied.catch(() => {})
  photo.imgPath = await copied
  if (photo.imgPath === imgPath) return
  note(photo)
  await saved()
}

const making = new Map<number, Promise<void>>()

/** Sees to it that the photo has a small version, as far as that can be had. */
export function ensureThumbnail(photo: QueuedPhoto, thumb?: Blob): Promise<void> {
  if (photo.thumbnail || !photo.imgPath) return Promise.resolve()
  const make = async () => {
    const small = thumb ?? (photo.film && (await frameOf(photo.imgPath)).picture)
    if (!small) return makeThumbnail(photo.imgPath, thumbnailFolder)
    return files.save(small, photo.fileName.replace(/\.\w+$/, '.jpg'), thumbnailFolder)
  }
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

const lightening = new Map<number, Promise<void>>()

/** Makes a photo from the album lighter, for a weak signal. The album has the large one. */
export function lighten(photo: QueuedPhoto): Promise<void> {
  const made = lightening.get(photo.id) ?? makeLighter(photo).finally(() => lightening.delete(photo.id))
  lightening.set(photo.id, made)
  return made
}

async function makeLighter(photo: QueuedPhoto): Promise<void> {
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
  const { imgPath } = photo
  photo.imgPath = ''
  note(photo)
  // An entry never names a file that is gone: after a kill the photo would look lost, or the next one that gets
  // the same name would pass for it and never be sent. Only on a full disk the file must go first, to make room.
  const isNoted = await saved().then(
    () => true,
    () => false,
  )
  await files.remove(imgPath)
  if (!isNoted) await saved().catch(() => {})
}

export const isOver = ({ status, sentAt = 0 }: QueuedPhoto) => status === STATUS.sent && now() - sentAt > DAY

/** Clears away what nobody needs any more, and what a kill in the midst of something left behind. */
export async function clear(): Promise<void> {
  for (const photo of everybodys()) if (isOver(photo)) remove(photo)
  // An entry that couldn't be read names a photo that still waits.
  if (!storageIsWhole()) return
  const found = [...(await files.list(photoFolder)), ...(await files.list(thumbnailFolder))]
  const needed = new Set(
    everybodys().flatMap(({ status, imgPath, thumbnail }) => [
      status === STATUS.sent ? '' : imgPath,
      thumbnail,
    ]),
  )
  for (const { path, time } of found)
    // A small version is there a moment before its entry says so.
    if (!needed.has(path) && Date.now() - time > HOUR) await files.remove(path)
}
