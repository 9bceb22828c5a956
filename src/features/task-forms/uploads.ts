import { reactive } from 'vue'
import { systemFile } from '@/api/attachments'
import { FORM, type Checkup, type FormFile, type FormItem } from '@/api/records/form'
import { newRequestId } from '@/api/request'
import type { UploadOptions } from '@/api/upload'
import { uploadAll } from '@/api/uploadAll'
import { fileUpload, imgUpload } from '@/api/uploads'
import { files } from '@/platform/files'
import { compress } from '@/platform/pictures'

/**
 * A file in an answer. The phone keeps its own copy until the form has been handed in: it shows at once, and can
 * be sent again after a restart.
 */
export interface OwnFile extends FormFile {
  path?: string
  /** Goes with every try to send it. */
  requestId?: string
}

/** Reactive, so that whoever sends it changes what the form shows. */
export const ownFile = (path: string): OwnFile =>
  reactive({
    ...{ attachCode: '', url: '', name: path.split('/').pop()! },
    ...{ path, requestId: newRequestId() },
  })

const isWaiting = (file: OwnFile) => !!file.path && !file.attachCode

/** Where the server shows a file. Some records hold its code in the address's place; none have neither. */
export const addressOf = ({ url, attachCode }: FormFile): string =>
  url.includes('/') ? url : systemFile(attachCode || url)

interface Sending {
  /** Per cent. */
  percent: number
  /** Why it failed. */
  error: string
}
const sendings = reactive(new Map<string, Sending>())
/** How the upload of a file goes; nothing once it has arrived. */
export const sendingOf = ({ path }: OwnFile): Sending | undefined => sendings.get(path ?? '')

/** By path: what is asked for twice, by a page and the one opened after it, is sent once. */
const underWay = new Map<string, ReturnType<typeof imgUpload>>()

function send({ path = '', requestId }: OwnFile, upload: typeof imgUpload, options: UploadOptions) {
  const sending = { percent: 0, error: '' }
  sendings.set(path, sending)
  const onProgress = (percent: number) => void (sendings.get(path)!.percent = percent)
  const all = { ...options, requestId, onProgress }
  const sent = upload === imgUpload ? sendPicture(path, all) : upload(path, {}, all)
  underWay.set(path, sent)
  sent
    .then(
      () => sendings.delete(path),
      ({ errMsg }) => (sendings.get(path)!.error = errMsg || '上传失败'),
    )
    .finally(() => underWay.delete(path))
  return sent
}

async function sendPicture(path: string, options: UploadOptions) {
  const small = await compress(path)
  return imgUpload(small, { type: '6' }, options).finally(() => small === path || files.remove(small))
}

/** Sends what hasn't arrived yet, and answers whether now all has. The user has read what failed. */
export async function sendFiles(list: OwnFile[], upload = imgUpload): Promise<boolean> {
  const waiting = new Map(list.filter(isWaiting).map((file) => [file.path!, file]))
  const sent = await uploadAll([...waiting.keys()], async (path, options) => {
    const file = waiting.get(path)!
    const { code, name, url } = await (underWay.get(path) ?? send(file, upload, options))
    Object.assign(file, { attachCode: code, name, url })
  })
  return sent.every(({ error }) => !error)
}

/** All files that an answer holds. */
export function filesOf({ type, feedback }: FormItem): OwnFile[] {
  if (type === FORM.checkup) return (feedback as Checkup).fileList ?? []
  return type === FORM.pictures || type === FORM.files ? (feedback as FormFile[]) : []
}

/** Sends all that the answers still have on this phone only; answers the first item that is left with some. */
export async function sendAnswers(items: FormItem[]): Promise<FormItem | undefined> {
  let left: FormItem | undefined
  for (const item of items) {
    const arrived = await sendFiles(filesOf(item), item.type === FORM.files ? fileUpload : imgUpload)
    if (!arrived) left ??= item
  }
  return left
}

/** The phone's own copy of a file that an answer no longer holds. */
export function dropFile({ path }: OwnFile): void {
  if (path) void files.remove(path)
}

/** The form's text as the server keeps it: without what concerns this phone only. */
export const textOf = (form: unknown): string =>
  JSON.stringify(form, (_name, value) => {
    if (!value?.path || value.attachCode === undefined) return value
    const { attachCode, url, name } = value as OwnFile
    return { attachCode, url, name }
  })
