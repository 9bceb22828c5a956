import { reactive } from 'vue'
import { isFilm, snapshotOf, systemFile } from '@/api/attachments'
import { CallFailure } from '@/api/failure'
import type { FormFile } from '@/api/records/form'
import { whenDropped } from '@/api/renewal'
import { newRequestId } from '@/api/request'
import type { Form, StoredFile, Upload, UploadOptions } from '@/api/upload'
import { uploadAll } from '@/api/uploadAll'
import { fileUploadByUrl, imgUpload, uploadPicture, uploadVideoInfo, uploadVideoUrl } from '@/api/files'
import { whenBetter } from '@/lib/again'
import { files } from '@/platform/files'
import { frameOf } from '@/platform/films'
import { compressToSend } from '@/platform/pictures'

/**
 * A file in a form. The phone keeps its own copy until the form has been handed in: it shows at once, and can be
 * sent again after a restart.
 */
export interface OwnFile extends FormFile {
  path?: string
  /** Goes with every try to send it. */
  requestId?: string
  /** A small picture of a stored one. */
  thumb?: string
  /** In bytes. */
  size?: number
  /** What posts say of a film. */
  videoId?: string
  /** Seconds. */
  duration?: number
  cover?: { attachCode: string; downloadUrl: string; attachName: string }
}

/** Reactive, so that whoever sends it changes what the form shows. */
export const ownFile = (path: string): OwnFile =>
  reactive({
    attachCode: '',
    url: '',
    name: path.split('/').pop()!,
    path,
    requestId: newRequestId(),
  })

const isWaiting = (file: OwnFile) => !!file.path && !file.attachCode && !file.url

/** Where the server shows a file. Some records hold its code in the address's place; none have neither. */
export const fileAddress = ({ url, attachCode }: FormFile): string =>
  url.includes('/') ? url : systemFile(attachCode || url)

/** How a field's files get to the server. What the answer says beside where they are stays with them. */
export type Send = (path: string, options: UploadOptions) => Promise<StoredFile & Partial<OwnFile>>

/** To any address that takes files, as they are; films go to where those of posts are. */
export const filesTo =
  (upload: Upload, form?: Form): Send =>
  (path, options) =>
    isFilm(path) ? sendFilm(path, options) : upload(path, form, options)

/** The same for pictures, which go lighter over a weak line; the phone's own stays as it was taken. */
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

/** By its first frame others find it in their lists. */
async function sendCover(picture: Blob): Promise<OwnFile['cover']> {
  const path = files.hold(picture, 'cover.jpg')
  const sent = uploadPicture(path, {}, { quiet: true }).finally(() => files.remove(path))
  const { code: attachCode, url: downloadUrl, name: attachName } = await sent
  return { attachCode, downloadUrl, attachName }
}
/** Of a film that this phone can't read the server makes a picture. */
async function cutOut(address: string): Promise<OwnFile['cover']> {
  const { ok, data } = await fileUploadByUrl({ imgUrl: snapshotOf(address, 343, 0) }, { quiet: true })
  const [{ attachCode, url: downloadUrl, fileName: attachName } = {} as never] = ok ? data : []
  return attachCode ? { attachCode, downloadUrl, attachName } : undefined
}

/** Pictures of the work, which most forms want. */
const uploadNewFile = picturesTo(imgUpload, { type: '6' })

interface Sending {
  /** Per cent. */
  percent: number
  /** Why it failed. */
  error: string
  /** The server has seen it and said no. */
  refused?: boolean
}
const sendings = reactive(new Map<string, Sending>())
/** How the upload of a file goes; nothing once it has arrived. */
export const sendingOf = ({ path }: OwnFile): Sending | undefined => sendings.get(path ?? '')

/** What became of a file that hasn't arrived: the server said no, or it goes by itself when the network is back. */
export const stuckOf = (file: OwnFile): string => {
  const { error, refused } = sendingOf(file) ?? {}
  return error ? (refused ? '上传失败' : '待上传') : ''
}

/** By path: what is asked for twice, by a page and the one opened after it, is sent once. */
const underWay = new Map<string, Promise<StoredFile>>()

/** The phone has cleared it away, or it was in memory only when the app ended: trying again doesn't help. */
const isGone = (failure: { gone?: true; answer?: unknown }) =>
  !!(failure.gone ?? (failure.answer as { gone?: true } | undefined)?.gone)

// Who logs in next begins anew.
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
      () => sendings.delete(path),
      ({ errMsg, refused }) => Object.assign(sending, { error: errMsg || '上传失败', refused }),
    )
    .finally(() => underWay.delete(path))
  return sent
}

/** Sends what hasn't arrived yet, and answers whether now all has. The user has read what failed. */
export async function sendFiles(list: OwnFile[], send: Send = uploadNewFile): Promise<boolean> {
  const waiting = new Map(list.filter(isWaiting).map((file) => [file.path!, file]))
  const sent = await uploadAll([...waiting.keys()], async (path, options) => {
    const file = waiting.get(path)!
    const { code: attachCode, ...stored } = await (underWay.get(path) ?? begin(file, send, options))
    Object.assign(file, { attachCode, ...stored })
  })
  return sent.every(({ error }) => !error)
}

/** For a field: sends what an earlier visit left on the way, and later by itself what got no answer. */
export function keepSending(list: () => OwnFile[], send?: Send): void {
  const unanswered = (file: OwnFile) => sendingOf(file)?.error && !sendingOf(file)?.refused
  for (const file of list())
    if (file.path && !isWaiting(file))
      files.info(file.path).catch((failure) => {
        // Then the server's shows.
        if (isGone(failure)) delete file.path
      })
  void sendFiles(list(), send)
  whenBetter(() => void sendFiles(list().filter(unanswered), send))
}

const frames = reactive(new Map<string, string>())

/** A small picture of a film: this phone's own, or what its server cuts out. */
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

/** The phone's own copy of a file that a form no longer holds. */
export function dropFile({ path }: OwnFile): void {
  if (path) void files.remove(path)
}

/** A form's text as the server keeps it: without what concerns this phone only. */
export const textOf = (form: unknown): string =>
  JSON.stringify(form, (_name, value) => {
    if (!value?.path || value.attachCode === undefined) return value
    const { path: _, requestId: __, ...stored } = value as OwnFile
    return stored
  })
