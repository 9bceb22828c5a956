import { reactive } from 'vue'
import { DAY, HOUR, now } from '@/lib/time'
import { files } from '@/platform/files'
import { frameOf } from '@/platform/films'
import { compress, makeThumbnail } from '@/platform/pictures'
import { keepOwn } from '@/platform/pictures/own'
import { saved, storage, storageIsWhole } from '@/platform/storage'
import { STATUS, type QueuedPhoto } from './photo'
import { keyPrefix } from './waiting'

/**
 * Photos and their entries on disk. The entry is written first, with the path that the photo will get. So a kill at any
 * moment never leaves a photo without the order to which it belongs.
 */
const photoFolder = 'photos'
const thumbnailFolder = 'thumbnails'

/**
 * One object for each photo while the app runs. An upload may end after another login of the same user, whose list then
 * shows the change, too.
 */
const loaded = new Map<string, QueuedPhoto>()

function photoAt(key: string): QueuedPhoto {
  const photo = loaded.get(key) ?? reactive(storage.get<QueuedPhoto>(key)!)
  loaded.set(key, photo)
  return photo
}

/** The photos of all users of this phone. */
const allPhotos = (): QueuedPhoto[] =>
  storage
    .keys()
    .filter((key) => key.startsWith(keyPrefix))
    .map(photoAt)

export const photosOn = (owner: string): QueuedPhoto[] =>
  allPhotos()
    .filter((photo) => photo.owner === owner)
    .sort((a, b) => a.id - b.id)

let lastId = 0

/** The current time as a unique id: it always increases, even if the clock is set back. */
export function newId(): number {
  lastId ||= Math.max(0, ...allPhotos().map(({ id }) => id))
  return (lastId = Math.max(lastId + 1, now()))
}

/** Saves the photo's entry. */
export function note(photo: QueuedPhoto, imgPath = photo.imgPath): void {
  loaded.set(keyPrefix + photo.id, photo)
  storage.set(keyPrefix + photo.id, { ...photo, imgPath })
}

export function remove({ id }: QueuedPhoto): void {
  storage.remove(keyPrefix + id)
  loaded.delete(keyPrefix + id)
}

/**
 * The queue in which files are copied. If the user adds many photos at once, all entries are saved first, and then one
 * file after the other.
 */
let copying: Promise<unknown> = Promise.resolve()

/** Saves a photo. Resolves when both file and entry are on disk. */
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

/** Makes the photo's thumbnail if it has none. Errors are ignored. */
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

const compressing = new Map<number, Promise<void>>()

/** Compresses a photo from the album for a weak signal. The original stays in the album. */
export function compressPhoto(photo: QueuedPhoto): Promise<void> {
  const made = compressing.get(photo.id) ?? compressOnDisk(photo).finally(() => compressing.delete(photo.id))
  compressing.set(photo.id, made)
  return made
}

async function compressOnDisk(photo: QueuedPhoto): Promise<void> {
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

/** Deletes the file of a photo that was sent. Its thumbnail stays for a day. */
export async function free(photo: QueuedPhoto): Promise<void> {
  await ensureThumbnail(photo)
  const { imgPath, thumbnail, file } = photo
  if (thumbnail && file) void keepOwn(file.attachCode, thumbnail)
  photo.imgPath = ''
  note(photo)
  // First the entry is saved, then the file deleted. Otherwise a kill between the two would make the photo look lost,
  // or another photo could get the same name and never be sent. Only if the disk is too full to save the entry, the
  // file goes first.
  const isNoted = await saved().then(
    () => true,
    () => false,
  )
  await files.remove(imgPath)
  if (!isNoted) await saved().catch(() => {})
}

export const isOver = ({ status, sentAt = 0 }: QueuedPhoto) => status === STATUS.sent && now() - sentAt > DAY

/** Deletes entries and files that aren't needed any more, also those that a kill has left behind. */
export async function clear(): Promise<void> {
  for (const photo of allPhotos()) if (isOver(photo)) remove(photo)
  // If an entry can't be read, its photo looks unused although it still waits, so nothing is deleted.
  if (!storageIsWhole()) return
  const found = [...(await files.list(photoFolder)), ...(await files.list(thumbnailFolder))]
  const needed = new Set(
    allPhotos().flatMap(({ status, imgPath, thumbnail }) => [
      status === STATUS.sent ? '' : imgPath,
      thumbnail,
    ]),
  )
  for (const { path, time } of found)
    // A new thumbnail is on disk a moment before its entry names it.
    if (!needed.has(path) && Date.now() - time > HOUR) await files.remove(path)
}
