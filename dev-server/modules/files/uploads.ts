/*
 * Accepts uploads, puts them into the file store and answers with the codes and addresses by which
 * pages find the files again. `takeUpload` registers an endpoint and turns away missing or empty
 * files; the endpoint then stores the file through `keep` and shapes the answer its callers
 * expect. Invoices and helmet photos are also examined on the way. The last three endpoints take
 * no file but an address: they resolve it to a stored video, save one of its frames as a cover, or
 * lead from a cover back to its video.
 */
import { fileUploadByUrl, getVideoByCover, shortVideoUpload } from '../../../src/api/files'
import * as uploads from '../../../src/api/files'
import type * as api from '../../../src/api/upload'
import { on, refuse, type Call, type Upload } from '../../on'
import { verdict } from '../../verdicts'
import { downloadAddress, fileAt, mayOpen, storeFile, thumbnailOf, type StoredFile } from './store'

/** The answer to all uploads, with the fields that the different callers read. */
export const entryOf = ({ attachCode, name }: StoredFile) => ({
  uid: attachCode,
  fileId: attachCode,
  attachCode,
  fileName: name,
  attachName: name,
  url: downloadAddress(attachCode),
  downloadUrl: downloadAddress(attachCode),
  thumbnailUrl: thumbnailOf(attachCode),
})

type Sent = Call<Record<string, unknown>>

function takeUpload(
  { method, address, family }: Pick<api.Upload, 'method' | 'address' | 'family'>,
  answer: (file: Upload, call: Sent) => unknown,
): void {
  on<unknown, Record<string, unknown>>({ method, address, family }, (call) => {
    // Further files in the same request are ignored.
    const [file] = call.files
    // The lines below use `file` without another check, so they rely on `refuse` not returning.
    if (!file) refuse('没有收到文件')
    if (!file.bytes.byteLength) refuse('文件是空的，请重新选择')
    return answer(file, call)
  })
}

function keep(file: Upload, { user, data }: Sent, guarded = false): StoredFile {
  // A name sent along wins over the file's own. One of mere spaces counts as missing because of
  // the trim, so the next choice is `file.name` and then the fixed text.
  const given = String(data.attachName ?? '').trim()
  const name = given || file.name || '未命名'
  // The spread has to come first, otherwise the file's own name would replace the one chosen
  // above.
  return storeFile({ ...file, name, owner: user.id, guarded })
}

/** The values of `type` for photos of personal documents. */
const PERSONAL = ['1', '2', '3', '4']

takeUpload(uploads.imgUpload, (file, call) => [
  entryOf(keep(file, call, PERSONAL.includes(String(call.data.type)))),
])
takeUpload(uploads.fileUnloginUpload, (file, call) => [entryOf(keep(file, call, true))])
// This endpoint is also used for signatures and payment vouchers, so its files are protected.
takeUpload(uploads.fileUpload, (file, call) => [entryOf(keep(file, call, true))])
takeUpload(uploads.uploadUrl, (file, call) => entryOf(keep(file, call)))
takeUpload(uploads.uploadPicture, (file, call) => entryOf(keep(file, call)))
takeUpload(uploads.attachUpload, (file, call) => entryOf(keep(file, call, true)))

takeUpload(uploads.uploadVideoUrl, (file, call) => ({
  data: downloadAddress(keep(file, call).attachCode),
}))
takeUpload(uploads.uploadVideoInfo, (file, call) => {
  const { attachCode } = keep(file, call)
  return { FileUrl: downloadAddress(attachCode), VideoId: attachCode }
})

/** Reads number and amount of an invoice from the keywords of its PDF; empty if that fails. */
async function readInvoice(bytes: Uint8Array): Promise<{ invoiceNo: string; invoiceAmount: string }> {
  const { PDFDocument } = await import('pdf-lib')
  // `updateMetadata: false` keeps pdf-lib from changing the document's metadata on loading. A file
  // that can't be parsed becomes `undefined`, and both fields end up empty.
  const pdf = await PDFDocument.load(bytes, { updateMetadata: false }).catch(() => undefined)
  // The value ends at the first white space: keywords with `发票号码=123 价税合计=50.00` give "123" and
  // "50.00".
  const said = (name: string) => new RegExp(`${name}=(\\S+)`).exec(pdf?.getKeywords() ?? '')?.[1] ?? ''
  return { invoiceNo: said('发票号码'), invoiceAmount: said('价税合计') }
}

// The fields are read before the file is stored. An invoice that yields no values is still kept,
// with empty strings for the caller.
takeUpload(uploads.upInvoice, async (file, call) => ({
  ...(verdict('invoice', 'pass') === 'fail'
    ? { invoiceNo: '', invoiceAmount: '' }
    : await readInvoice(file.bytes)),
  file: entryOf(keep(file, call, true)),
}))

takeUpload(uploads.imgUpload2, async (file, call) => {
  const checked = verdict('helmet', 'pass')
  // The marks are drawn first, so that nothing is stored if the photo can't be decoded.
  const marked =
    checked === 'none'
      ? undefined
      : await (
          await import('./pictures')
        )
          .withHelmets(file.bytes, checked === 'pass')
          .catch(() => refuse('图片无法识别，请重新拍摄'))
  const photo = keep(file, call, true)
  // With the verdict 'none' there is no marked picture, so nothing is stored here, and the answer
  // below has an empty `aiSafetyPicture` and `hasAi` '0'.
  const drawn =
    marked && storeFile({ name: `ai_${photo.name}`, bytes: marked, owner: call.user.id, guarded: true })
  return {
    ...entryOf(photo),
    safetyPicture: photo.attachCode,
    aiSafetyPicture: drawn?.attachCode ?? '',
    hasAi: drawn ? '1' : '0',
    aiQualified: checked === 'pass' ? '1' : '0',
  }
})

// ---- Pictures of videos. They are only read from the own storage: a URL from outside would make this server request
// it. ----

async function pictureAt(address: string, userId: string): Promise<{ bytes: Uint8Array; video: StoredFile }> {
  const video = fileAt(address)
  // An unknown file and one that this user may not open get the same answer.
  if (!video || !mayOpen(video, userId)) refuse('图片地址无法读取')
  const { frame } = await import('./pictures')
  // The address may name a moment in milliseconds: `t_2500` gives 2.5 and is rounded to second 3.
  // Without it the frame is taken at 0.
  const second = Math.round(Number(/t_(\d+)/.exec(address)?.[1] ?? 0) / 1000)
  return { bytes: await frame(video, second), video }
}

on(fileUploadByUrl, async ({ data, user }) => {
  const { bytes, video } = await pictureAt(String(data.imgUrl), user.id)
  // The new ending matters, since the store derives the type from it: "clip.mp4" becomes
  // "clip.png".
  const name = video.name.replace(/\.\w+$/, '') + '.png'
  return [entryOf(storeFile({ name, bytes, owner: user.id, video: video.attachCode }))]
})

on(shortVideoUpload, async ({ data, user }) => {
  const { bytes, video } = await pictureAt(String(data.imgUrl), user.id)
  // `video` is the link that `getVideoByCover` follows later.
  const cover = storeFile({
    name: String(data.attachName || '封面.png'),
    bytes,
    owner: user.id,
    video: video.attachCode,
    prefix: 'video_cover_',
  })
  return { attachCode: cover.attachCode }
})

on(getVideoByCover, ({ data }) => {
  // An unknown code and a file that is no cover both give `undefined` here and are refused alike.
  const video = fileAt(String(data.coverCode))?.video
  return video ? downloadAddress(video) : refuse('视频不存在')
})
