import { reactive } from 'vue'
import { isFilm, snapshotOf, systemFile } from '@/api/attachments'
import { CallFailure } from '@/api/failure'
import type { FormFile } from '@/api/records/form'
import { whenDropped } from '@/api/renewal'
import { newRequestId } from '@/api/request'
import type { Form, StoredFile, Upload, UploadOptions } from '@/api/upload'
import { uploadAll } from '@/api/uploadAll'
import { fileUploadByUrl, imgUpload, uploadPicture, uploadVideoInfo, uploadVideoUrl } from '@/api/files'
import { whenOnline } from '@/lib/online'
import { files } from '@/platform/files'
import { frameOf } from '@/platform/films'
import { compressToSend } from '@/platform/pictures'
import { keepOwn } from '@/platform/pictures/own'
import { isPicture } from '../download'

/**
 * A file in a form. The phone keeps a local copy until the form has been submitted, so that the file shows at once, and
 * can be uploaded after a restart.
 */
export interface OwnFile extends FormFile {
  path?: string
  /** Identifies all attempts to upload it as one. */
  requestId?: string
  /** The address of a thumbnail. */
  thumb?: string
  /** In bytes. */
  size?: number
  /** Fields that only videos in posts have. */
  videoId?: string
  /** In seconds. */
  duration?: number
  cover?: { attachCode: string; downloadUrl: string; attachName: string }
}

/** Reactive, so that the form shows the result of the upload. */
export const ownFile = (path: string): OwnFile =>
  reactive({
    attachCode: '',
    url: '',
    name: path.split('/').pop()!,
    path,
    requestId: newRequestId(),
  })

const isWaiting = (file: OwnFile) => !!file.path && !file.attachCode && !file.url

/** The address of a file on the server. Some records contain its code instead of an address. */
export const fileAddress = ({ url, attachCode }: FormFile): string =>
  url.includes('/') ? url : systemFile(attachCode || url)

/** An upload function for the files of a field. Further fields of its answer are stored in the file. */
export type Send = (path: string, options: UploadOptions) => Promise<StoredFile & Partial<OwnFile>>

/** Uploads files unchanged to this endpoint. Videos go to the one for posts. */
export const filesTo =
  (upload: Upload, form?: Form): Send =>
  (path, options) =>
    isFilm(path) ? sendFilm(path, options) : upload(path, form, options)

/** Uploads pictures to this endpoint. With a slow network they are compressed first; the local copy isn't changed. */
export const picturesTo =
  (upload: Upload, form?: Form): Send =>
  async (path, options) => {
    if (isFilm(path)) return uploadVideoUrl(path, {}, options)
    const small = await compressToSend(path)
    return upload(small, form, options).finally(() => small === path || files.remove(small))
  }

async function sendFilm(path: string, options: UploadOptions) {
  const { VideoId: videoId, ...film } = await uploadVideoInfo(path, {}, options)
  const frame = await frameOf(path).catch(() => undefined)
  const cover = frame && (await sendCover(frame.picture).catch(() => undefined))
  return {
    ...film,
    videoId,
    duration: frame && Math.round(frame.seconds),
    cover: cover ?? (await cutOut(film.url).catch(() => undefined)),
  }
}

/** Uploads the first frame of a video as its cover. */
async function sendCover(picture: Blob): Promise<OwnFile['cover']> {
  const path = files.hold(picture, 'cover.jpg')
  const sent = uploadPicture(path, {}, { quiet: true }).finally(() => files.remove(path))
  const { code: attachCode, url: downloadUrl, name: attachName } = await sent
  return { attachCode, downloadUrl, attachName }
}
/** If this phone can't read the video, the server creates the cover. */
async function cutOut(address: string): Promise<OwnFile['cover']> {
  const { ok, data } = await fileUploadByUrl({ imgUrl: snapshotOf(address, 343, 0) }, { quiet: true })
  const [{ attachCode, url: downloadUrl, fileName: attachName } = {} as never] = ok ? data : []
  return attachCode ? { attachCode, downloadUrl, attachName } : undefined
}

/** The upload function for work photos, which most forms use. */
const uploadNewFile = picturesTo(imgUpload, { type: '6' })

interface Sending {
  /** In per cent. */
  percent: number
  /** The reason of a failure; "" if there is none. */
  error: string
  /** The server has refused the file, so a retry doesn't help. */
  refused?: boolean
}
const sendings = reactive(new Map<string, Sending>())
/** The state of an upload; undefined if the file has been uploaded. */
export const sendingOf = ({ path }: OwnFile): Sending | undefined => sendings.get(path ?? '')

/** The label of a file that isn't uploaded: the server has refused it, or it waits for the network. */
export const stuckOf = (file: OwnFile): string => {
  const { error, refused } = sendingOf(file) ?? {}
  return error ? (refused ? '上传失败' : '待上传') : ''
}

/** The running uploads by path, so that two pages with the same file upload it only once. */
const underWay = new Map<string, Promise<StoredFile>>()

/** The local copy has been deleted by the system, or was only in memory. A retry can't succeed. */
const isGone = (failure: { gone?: true; answer?: unknown }) =>
  !!(failure.gone ?? (failure.answer as { gone?: true } | undefined)?.gone)

// The next user begins without these uploads.
whenDropped(() => {
  underWay.clear()
  sendings.clear()
})

function begin({ path = '', requestId }: OwnFile, send: Send, options: UploadOptions) {
  const sending = reactive<Sending>({ percent: 0, error: '' })
  sendings.set(path, sending)
  const onProgress = (percent: number) => void (sending.percent = percent)
  const sent = send(path, { ...options, requestId, onProgress }).catch((failure: CallFailure) => {
    throw isGone(failure) ? new CallFailure(failure.errMsg, failure, true) : failure
  })
  underWay.set(path, sent)
  sent
    .then(
      ({ code }) => {
        sendings.delete(path)
        if (isPicture(path)) void keepOwn(code, path)
      },
      ({ errMsg, refused }) => Object.assign(sending, { error: errMsg || '上传失败', refused }),
    )
    .finally(() => underWay.delete(path))
  return sent
}

/**
 * Uploads all files that the server doesn't have yet. Answers whether it has all of them now. The user has read what
 * failed.
 */
export async function sendFiles(list: OwnFile[], send: Send = uploadNewFile): Promise<boolean> {
  const waiting = new Map(list.filter(isWaiting).map((file) => [file.path!, file]))
  const sent = await uploadAll([...waiting.keys()], async (path, options) => {
    const file = waiting.get(path)!
    const { code: attachCode, ...stored } = await (underWay.get(path) ?? begin(file, send, options))
    Object.assign(file, { attachCode, ...stored })
  })
  return sent.every(({ error }) => !error)
}

/**
 * The same in the background, where the user reads nothing. Rejects with the first failure, since a form without its
 * files must not go out.
 */
export async function sendNow(list: OwnFile[], send: Send = uploadNewFile): Promise<void> {
  for (const file of list.filter(isWaiting)) {
    const { code: attachCode, ...stored } = await (underWay.get(file.path!) ??
      begin(file, send, { quiet: true }))
    Object.assign(file, { attachCode, ...stored })
  }
}

/**
 * For a form field: continues the uploads of an earlier visit, and retries those without an answer when the network is
 * back.
 */
export function keepSending(list: () => OwnFile[], send?: Send): void {
  const unanswered = (file: OwnFile) => sendingOf(file)?.error && !sendingOf(file)?.refused
  for (const file of list())
    if (file.path && !isWaiting(file))
      files.info(file.path).catch((failure) => {
        // The server's copy is shown instead.
        if (isGone(failure)) delete file.path
      })
  void sendFiles(list(), send)
  whenOnline(() => void sendFiles(list().filter(unanswered), send))
}

const frames = reactive(new Map<string, string>())

/** The first frame of a video, from the local copy or from the server. */
export function posterOf(file: OwnFile): string {
  const { path } = file
  if (!path) return snapshotOf(fileAddress(file))
  if (!frames.has(path)) {
    frames.set(path, '')
    frameOf(path)
      .then(({ picture }) => frames.set(path, files.hold(picture, 'poster.jpg')))
      .catch(() => {})
  }
  return frames.get(path)!
}

/** Deletes the local copy of a file that the form doesn't need any more. */
export function dropFile({ path }: OwnFile): void {
  if (path) void files.remove(path)
}

/** The form as JSON for the server, without the fields that only this phone needs. */
export const textOf = (form: unknown): string =>
  JSON.stringify(form, (_name, value) => {
    if (!value?.path || value.attachCode === undefined) return value
    const { path: _, requestId: __, ...stored } = value as OwnFile
    return stored
  })
