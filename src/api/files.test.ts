/*
 * Runs the upload functions against the dev server, with a generated JPEG in place of the phone's
 * files. The first block uploads that picture through the functions that answer with a code, then
 * fetches it back under the addresses that the attachment helpers build from the code. The later
 * tests cover extra answer fields, the message after a failure, and how many uploads run at once.
 * One login serves the whole run, while faults and recorded mock calls are emptied before each
 * test.
 */
import sharp from 'sharp'
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { showOnlyText } from '@/platform/feedback'
import { files } from '@/platform/files'
import { getToken, logIn } from '@/session'
import { faults } from '../../dev-server/faults'
import { playServer } from '../../dev-server/testing'
import * as attachments from './attachments'
import { OGM_BASE } from './env'
import { uploadAll } from './uploadAll'
import * as uploads from './files'
import type { Upload } from './upload'
import { codeLogin } from './accounts'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/pages')
vi.mock('@/platform/files', () => ({ files: { read: vi.fn() } }))

beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://localhost:3000/'))
  await playServer()
  const { data } = await codeLogin({ phone: '13900000001', verificationCode: '246810' })
  logIn(data, 'code')
  const picture = sharp({ create: { width: 1600, height: 1200, channels: 3, background: '#267ef0' } })
  const photo = new Blob([new Uint8Array(await picture.jpeg().toBuffer())], { type: 'image/jpeg' })
  vi.mocked(files.read).mockResolvedValue(photo)
})

beforeEach(() => {
  faults().length = 0
  // This drops only the recorded calls, so files.read still resolves to the photo set up once in
  // beforeAll.
  vi.clearAllMocks()
})

/**
 * Form fields that the caller has to supply, by function name. Other names give undefined, and
 * those uploads send what their own settings add.
 */
const named = { imgUpload: { type: '6' }, fileUpload: { type: '6' } } as Record<
  string,
  Record<string, string>
>

// Of a film this one says only where it plays.
const { uploadVideoUrl, ...coded } = uploads
/**
 * Tells uploads from plain endpoints by their details. Those marked reads, such as ocrCertificate,
 * are dropped afterwards, because they store nothing that could be fetched back.
 */
const takesFile = (one: [string, object]): one is [string, Upload] => 'details' in one[1]

describe.each(
  Object.entries(coded)
    .filter(takesFile)
    .filter(([, { details }]) => !details.reads),
)('%s', (name, upload) => {
  it('stores a picture that shows under every form of its address', async () => {
    const { code, name: kept, url } = await upload('phone:/photos/屋顶 A&B.jpg', named[name])
    expect(code).toMatch(/^[0-9a-f]{32}$/)
    expect(kept).toBe('屋顶 A&B.jpg')
    const { getImgFieldsCeph, formatImageUrl } = attachments
    const forms = [
      url,
      ...[false, true].flatMap((authenticated) => {
        const { url, thumbUrl } = getImgFieldsCeph(code, authenticated)
        return [url, thumbUrl]
      }),
      formatImageUrl(code).url,
      formatImageUrl(code).thumbUrl,
      attachments.getFileUrl(code),
      attachments.serviceFile(code),
      attachments.servicePicture(code, 820),
      attachments.personPicture(code),
      `${OGM_BASE}/system/file/download?attachCode=${code}`,
      `${attachments.systemFile(code)}&.jpg`,
    ]
    // The content type is cut at the slash, so a thumbnail may come in a different image format
    // than the JPEG that was sent.
    const shown = await Promise.all(
      forms.map(async (form) => {
        const { status, headers } = await fetch(form, { headers: { token: getToken() } })
        return [status, headers.get('content-type')?.split('/')[0]]
      }),
    )
    expect(shown).toEqual(forms.map(() => [200, 'image']))
  })
})

it('says what else its endpoint answers', async () => {
  expect(await uploads.imgUpload2('phone:/a.jpg')).toMatchObject({ hasAi: '1', aiQualified: '1' })
  expect(await uploads.upInvoice('phone:/a.jpg')).toMatchObject({ invoiceNo: expect.any(String) })
  expect(await uploadVideoUrl('phone:/a.mp4')).toMatchObject({ code: '', url: expect.stringMatching(/./) })
})

it.each([
  [{ as: 'refuse', text: '图片过大' }, '图片过大'],
  [{ as: 'refuse', text: '' }, '图片上传失败'],
  [{ as: '500' }, '图片上传失败'],
  [{ as: 'none' }, '网络连接失败'],
] as const)('a failure (%o) settles and says so', async (fault, message) => {
  faults().push({ key: 'imgUpload', ...fault })
  await expect(uploads.imgUpload('phone:/a.jpg')).rejects.toMatchObject({ errMsg: message })
  // Comparing the whole list of calls also proves that the message is shown just once.
  expect(vi.mocked(showOnlyText).mock.calls).toEqual([[message]])
})

it('many files wait for every answer, a few at a time, and the failed ones are named', async () => {
  const paths = Array.from({ length: 7 }, (_, number) => `phone:/p/${number}.jpg`)
  let running = 0
  let most = 0
  const sent = await uploadAll(paths, async (path, options) => {
    most = Math.max(most, ++running)
    try {
      // The fault is tied to the endpoint, not to this path, and hits one call, so another upload
      // in flight may take it. The expected text is therefore built from the path that really
      // failed.
      if (path.endsWith('2.jpg'))
        faults().push({ key: 'imgUpload', as: 'refuse', text: '图片过大', times: 1 })
      return await uploads.imgUpload(path, { type: '6' }, options)
    } finally {
      running--
    }
  })
  // A lower peak would mean that uploads wait for each other needlessly, a higher one that the
  // limit is gone.
  expect(most).toBe(3)
  expect(sent.map(({ path }) => path)).toEqual(paths)
  const failed = sent.filter(({ file }) => !file)
  expect(failed).toHaveLength(1)
  const words = `${failed[0]!.path.split('/').at(-1)}上传失败：图片过大`
  // A single call: the options handed on to imgUpload have to keep it from showing its own message
  // too.
  expect(vi.mocked(showOnlyText).mock.calls).toEqual([[words, 3]])
})
