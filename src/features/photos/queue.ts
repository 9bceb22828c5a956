import { reactive, watch } from 'vue'
import { getImgFieldsCeph } from '@/api/attachments'
import { CallFailure } from '@/api/failure'
import { coverFilm, uploadFilm } from '@/api/films'
import { newRequestId } from '@/api/request'
import { fileUnloginUpload } from '@/api/files'
import { date } from '@/lib/date'
import { HOUR, now } from '@/lib/time'
import { emit, listen } from '@/platform/events'
import { showOnlyText } from '@/platform/feedback'
import { files, isHeld, noRoom } from '@/platform/files'
import { onReconnect } from '@/platform/http'
import { onFront } from '@/platform/pages'
import { saved } from '@/platform/storage'
import { session } from '@/session'
import { follow, type StoredPhoto } from './kinds'
import { STATUS, type NewPhoto, type QueuedPhoto } from './photo'
import {
  clear,
  ensureThumbnail,
  free,
  isOver,
  compressPhoto,
  newId,
  note,
  photosOn,
  put,
  remove,
} from './disk'
import { storeWaitingCount } from './waiting'

/** The number of parallel uploads: enough to use a weak connection fully, and few enough that pages still load. */
const maxParallel = 2
const longestPause = 300_000
/**
 * The timeout of an upload. The phone reports the last bytes as sent at once, but on a weak connection they may need
 * minutes.
 */
const uploadTimeout = 240_000

/** The current user's photos, the oldest first: those that haven't been sent, and those of the last day. */
export const photos = reactive<QueuedPhoto[]>([])

const again = { status: STATUS.sending, error: undefined, lost: undefined }

let owner = ''
/** Counts the changes of user. Uploads that an earlier user began compare it, and stop. */
let turn = 0
/** The ids of the photos that are being sent. All others wait for their turn or for the network. */
export const sending = reactive(new Set<number>())
/** The upload progress of films, in per cent. */
export const percents = reactive(new Map<number, number>())
/** Photos that are only in memory because the disk is full. They are sent before all others. */
export const held = reactive(new Map<number, { photo: QueuedPhoto; why: string }>())
/** Photos whose entry is on disk, but whose file isn't yet. */
const unsafe = new Set<number>()
const tries = new Map<number, number>()
let failures = 0
let pause: ReturnType<typeof setTimeout> | undefined

watch(
  () => session.user.id,
  (id) => {
    turn++
    sending.clear()
    tries.clear()
    photos.length = 0
    if (!id) return
    owner = id
    // Photos that the server has refused are tried again at each start.
    for (const photo of photosOn(id)) {
      if (photo.status === STATUS.failed) Object.assign(photo, again)
      if (!unsafe.has(photo.id)) photos.push(photo)
    }
    for (const { photo } of held.values()) if (photo.owner === id) photos.push(photo)
    sendNow()
  },
  { immediate: true, flush: 'sync' },
)
onReconnect(sendNow)
onFront((front) => front && sendNow())

function tidy(): void {
  for (let at = photos.length - 1; at >= 0; at--) if (isOver(photos[at]!)) photos.splice(at, 1)
  clear().catch((error) => console.warn('Old photos could not be cleared away', error))
}
setTimeout(tidy, 10_000)
setInterval(tidy, 6 * HOUR)

listen('sop_uploadImg', ({ id, imgPath, orderCode = '', ...step }) => {
  if (id) return sendAgain(id)
  const { taskId = '', typeId = '', typeName = '', pageType = '' } = step
  keepPhoto({ ...step, path: imgPath, orderCode, taskId, typeId, typeName, pageType }).catch(
    ({ errMsg }: { errMsg: string }) => showOnlyText(errMsg),
  )
})

// ---- Sending ----

/** Sends at once what was waiting for a retry. */
function sendNow(): void {
  failures = 0
  clearTimeout(pause)
  pause = undefined
  sendNext()
}

function sendNext(): void {
  // The order of sending. Films take long, so photos go first, and films wait for each other.
  const rank = ({ id, film }: QueuedPhoto) => (held.has(id) ? -1 : (tries.get(id) ?? 0) + (film ? 0.5 : 0))
  while (!pause && sending.size < maxParallel) {
    const filming = photos.some(({ id, film }) => film && sending.has(id))
    const [next] = photos
      .filter(({ id, status, film }) => status === STATUS.sending && !sending.has(id) && !(film && filming))
      .sort((a, b) => rank(a) - rank(b))
    if (!next) return
    void send(next)
  }
}

async function send(photo: QueuedPhoto): Promise<void> {
  const mine = turn
  const over = () => mine !== turn
  sending.add(photo.id)
  try {
    await deliver(photo, over)
    if (over()) return
    sending.delete(photo.id)
    sendNow()
  } catch (failure) {
    if (over()) return
    sending.delete(photo.id)
    const { refused, errMsg } = failure as CallFailure
    if (refused) tell(photo, { status: STATUS.failed, error: errMsg })
    else {
      tries.set(photo.id, (tries.get(photo.id) ?? 0) + 1)
      pause ??= setTimeout(
        () => {
          pause = undefined
          sendNext()
        },
        Math.min(1000 * 2 ** ++failures, longestPause),
      )
    }
    sendNext()
  }
}

const recheckDelay = 1500
const later = (time: number) => new Promise((resolve) => setTimeout(resolve, time))

async function isThere({ imgPath }: QueuedPhoto): Promise<boolean> {
  try {
    return (await files.info(imgPath)).size > 0
  } catch (failure) {
    // If the disk can't be read at the moment, the file may still exist.
    if (!(failure as { gone?: true }).gone) throw failure
    return false
  }
}

async function deliver(photo: QueuedPhoto, over: () => boolean): Promise<void> {
  if (!photo.file) {
    // The disk may report a file as missing for a moment, so it is checked twice.
    if (!(await isThere(photo)) && !(await later(recheckDelay).then(() => isThere(photo)))) {
      if (over()) return
      photo.lost = true
      const what = photo.film ? '视频' : '照片'
      const again = `重新${photo.large ? '添加' : '拍摄'}`
      const why = photo.unsure ? `${what}可能没有传上，请核对，缺少时${again}` : `${what}没有存好，请${again}`
      throw new CallFailure(why, undefined, true)
    }
    if (photo.large) await compressPhoto(photo)
    if (over()) return
    const options = { requestId: photo.uploadId, quiet: true, timeout: uploadTimeout }
    const code = photo.film
      ? await storeFilm(photo, over)
      : (await fileUnloginUpload(photo.imgPath, {}, options)).code
    if (over()) return
    photo.file = { attachCode: code, thumbUrl: getImgFieldsCeph(code, true).thumbUrl }
    note(photo)
  }
  await follow(photo as StoredPhoto)
  if (over()) return
  held.delete(photo.id)
  tell(photo, { status: STATUS.sent, sentAt: now(), error: undefined })
  // The page that took the photo may still be copying it into the album.
  setTimeout(() => void free(photo), 2000)
}

/** Uploads a film and answers the file code of its cover, by which the server finds the film. */
async function storeFilm(photo: QueuedPhoto, over: () => boolean): Promise<string> {
  const film = photo.film!
  if (!film.videoId) {
    await ensureThumbnail(photo)
    const sent = await uploadFilm(photo.imgPath, {
      title: film.title,
      name: `${photo.id}_${photo.fileName}`,
      picture: photo.thumbnail ? await files.read(photo.thumbnail).catch(() => undefined) : undefined,
      onProgress: (percent) => percents.set(photo.id, percent),
      stopped: over,
    })
    Object.assign(film, sent)
    percents.delete(photo.id)
    note(photo)
  }
  return coverFilm(film as Required<typeof film>, film.title, photo.uploadId)
}

function tell(photo: QueuedPhoto, news: Partial<QueuedPhoto>): void {
  note(Object.assign(photo, news))
  emit('sop_upload_result')
  emit('update_upload_file_count')
}

function sendAgain(id: number): void {
  const photo = photos.find((one) => one.id === id)
  if (photo?.status !== STATUS.failed) return
  tell(photo, again)
  sendNow()
}

/** Removes a photo that is lost or refused, after the user was told. */
export function removeFromQueue(photo: QueuedPhoto): void {
  const at = photos.indexOf(photo)
  if (at < 0) return
  photos.splice(at, 1)
  held.delete(photo.id)
  remove(photo)
  if (photo.imgPath) void files.remove(photo.imgPath)
  emit('sop_upload_result')
  emit('update_upload_file_count')
}

// ---- Adding ----

/** Why a photo of this user is only in memory. Until it is stored, the camera takes no further photo. */
export const whyInMemory = (): string | undefined =>
  [...held.values()].find(({ photo }) => photo.owner === session.user.id)?.why

/**
 * Adds a photo to the queue. Answers its local path when nothing can be lost any more: photo and entry are on disk, or
 * the server has them. If the disk is full, the photo stays in memory, is sent first, and the answer comes when it is
 * safe.
 */
export async function keepPhoto(given: NewPhoto): Promise<string> {
  const { blob: taken, path = '', thumb, ...step } = given
  // A form may have had to keep the file in memory, because the disk was full.
  const blob = taken ?? (isHeld(path) ? await files.read(path) : undefined)
  // The user may have been logged out since he took the photo.
  const user = given.owner || session.user.id || owner
  // If the disk can't be read at the moment, the file may still exist: the queue checks again.
  const { size } = blob ?? (await files.info(path).catch(() => ({ size: 0 })))
  // The user tapped the button twice.
  if (path && photosOn(user).some(({ imgPath }) => imgPath === path)) return path
  const id = newId()
  const photo = reactive<QueuedPhoto>({
    ...step,
    id,
    owner: user,
    imgPath: path,
    fileName: path.split('/').pop() || nameOf(id, blob!),
    fileSize: step.fileSize ?? (size / 1024).toFixed(2),
    ...(path && !step.film && { large: true }),
    status: STATUS.sending,
    uploadId: newRequestId(),
    resultId: newRequestId(),
  })
  unsafe.add(id)
  let stays = true
  try {
    await put(photo, blob)
  } catch (failure) {
    held.set(id, { photo, why: (failure as { errMsg: string }).errMsg })
    stays = await hold(photo, blob)
  }
  unsafe.delete(id)
  if (!stays) return ''
  // The user was logged out meanwhile: the login page shows how many photos are left.
  if (!session.loggedIn) storeWaitingCount()
  if (thumb) void ensureThumbnail(photo, thumb)
  showInQueue(photo)
  return photo.imgPath
}

/** A unique name: the album may deliver the same name twice. */
function nameOf(id: number, { type }: Blob): string {
  const end = /^image\/(png|webp|gif|heic|heif)$/.exec(type)?.[1] ?? 'jpg'
  return `${date(id, 'yyyyMMdd_hhmmss')}_${String(id % 1000).padStart(3, '0')}.${end}`
}

/** Shows the photo in the queue if its owner is still logged in. */
function showInQueue(photo: QueuedPhoto): void {
  if (photo.owner !== session.user.id || photos.some(({ id }) => id === photo.id)) return
  photos.push(photo)
  emit('update_upload_file_count')
  sendNext()
}

/** Keeps a photo in memory until it is sent or the disk has space again. Answers false if the user has deleted it. */
async function hold(photo: QueuedPhoto, blob?: Blob): Promise<boolean> {
  const inMemory = blob && files.hold(blob, photo.fileName)
  if (inMemory) photo.imgPath = inMemory
  photo.unsure = true
  note(photo)
  // The camera page shows this message itself.
  if (photo.large) showOnlyText(noRoom, 4)
  showInQueue(photo)
  sendNow()
  const isSent = () => photo.status === STATUS.sent
  const arrival = new Promise<void>((resolve) => watch(isSent, () => resolve(), { flush: 'sync' }))
  for (;;) {
    await Promise.race([arrival, new Promise((resolve) => setTimeout(resolve, 3000))])
    if (isSent()) return true
    if (!held.has(photo.id)) return false
    try {
      await put(photo, blob)
      delete photo.unsure
      // While the file was in memory, the entry had its path there; this saves the new one, and the latest status.
      note(photo)
      await saved()
    } catch {
      continue
    }
    const isWanted = held.delete(photo.id) || isSent()
    if (inMemory) await files.remove(inMemory)
    if (isSent()) await free(photo)
    if (isWanted) return true
    remove(photo)
    await files.remove(photo.imgPath)
    return false
  }
}
