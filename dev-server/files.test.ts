/*
 * Uploads files over HTTP and opens them again by the addresses that the app writes, to check who
 * may see them and what comes back: sizes, types, ranges and headers. `send` uploads with the
 * shared `token`, which a hook fills in first; a fetch without it plays a stranger, or a picture
 * tag that has just a cookie. Nothing here resets the records between tests, so each test uploads
 * what it needs itself, and a clock that one moves stays moved for the next.
 */
import sharp from 'sharp'
import { beforeAll, expect, test } from 'vitest'
import type { LoginAnswer } from '../src/api/records/account'
import * as files from '../src/api/files'
import { appReflush, codeLogin, loginout } from '../src/api/accounts'
import { OGM_URL, OGM_BASE, personImg } from '../src/api/env'
import { getDownloadUrlCeph, getFileUrl, getImgFieldsCeph, formatImageUrl } from '../src/api/attachments'
import { ask, logIn, playServer, turn } from './testing'

await playServer()

const photo = await sharp({ create: { width: 900, height: 600, channels: 3, background: '#2a6' } })
  .jpeg()
  .toBuffer()

let token = ''
beforeAll(async () => void ({ token } = await logIn('01')))

/**
 * The token is read at each call, so a test can send as nobody by emptying it. No content type is
 * set, because fetch writes it with the boundary of the form. `data` is `never` so that it fits
 * whatever shape a caller names.
 */
async function send(
  address: string,
  form: Record<string, string> = {},
  bytes: Uint8Array = photo,
  name = '现场 1.jpg',
) {
  const body = new FormData()
  for (const [key, value] of Object.entries(form)) body.append(key, value)
  body.append('file', new File([bytes as BlobPart], name))
  const reply = await fetch(address, { method: 'POST', headers: { token }, body })
  return (await reply.json()) as { status?: number; code?: string; message?: string; data: never }
}

interface Entry {
  attachCode: string
  url: string
  thumbnailUrl: string
}

/** Every form in which the app writes a file's address. */
const forms = (code: string) => [
  getDownloadUrlCeph(code),
  getDownloadUrlCeph(code, true),
  getImgFieldsCeph(code).thumbUrl,
  formatImageUrl(code).url,
  formatImageUrl(code).thumbUrl,
  getFileUrl(code),
  `${OGM_URL}/thirdpart/file/download?attachCode=${code}&.jpg`,
  `${OGM_URL}/thirdpart/att/file/uploadServices/thumbnail/${code}?mode=3&w=520`,
  personImg + code,
  `${OGM_BASE}/system/file/download?attachCode=${code}.pdf`,
  `/system/file/download?attachCode=${code}`,
]

/** Where an upload's answer has the code, and whether the file opens to a stranger. */
const uploads: [key: string, form: Record<string, string>, codeOf: (data: never) => string, open: boolean][] =
  [
    [files.imgUpload.address, { type: '6' }, ([one]: Entry[]) => one!.attachCode, true],
    [files.imgUpload.address, { type: '2' }, ([one]: Entry[]) => one!.attachCode, false],
    [files.fileUnloginUpload.address, {}, ([one]: Entry[]) => one!.attachCode, false],
    [files.fileUpload.address, {}, ([one]: Entry[]) => one!.attachCode, false],
    [files.uploadUrl.address, { attachName: '方案.jpg' }, (one: Entry) => one.attachCode, true],
    [files.upInvoice.address, {}, ({ file }: { file: { fileId: string } }) => file.fileId, false],
    [files.uploadPicture.address, { type: '6' }, (one: Entry) => one.attachCode, true],
    [files.attachUpload.address, { type: '6' }, (one: Entry) => one.attachCode, false],
    [
      files.imgUpload2.address,
      { type: '6' },
      ({ safetyPicture }: { safetyPicture: string }) => safetyPicture,
      false,
    ],
  ]

// One upload has to open under all eleven forms with the token, and without it just where `open`
// allows. Only the start of the content type is compared, since a thumbnail may have another
// format than the original. The address stands in each comparison so that a failure names it.
test.each(uploads)('what %s %o takes opens under every address', async (key, form, codeOf, open) => {
  const code = codeOf((await send(key, form)).data)
  for (const address of forms(code)) {
    const seen = await fetch(address, { headers: { token } })
    expect([address, seen.status, seen.headers.get('content-type')?.slice(0, 6)]).toEqual([
      address,
      200,
      'image/',
    ])
    // The form for logged-in users is closed to others whatever it shows.
    const wanted = open && !address.includes('/cephFile/') ? 200 : 401
    expect([address, (await fetch(address)).status]).toEqual([address, wanted])
  }
})

test('a picture tag is let in by the cookie of its login', async () => {
  // What this address takes does not open to a stranger, so a 200 below is owed to the cookie.
  const [{ attachCode }] = (await send(files.fileUnloginUpload.address)).data as [Entry]
  const body = JSON.stringify({ phone: '13900000003', verificationCode: '246810' })
  // Posts by hand because the cookie is in the headers of the reply. The `b` of the request's
  // header comes back in the cookie's name.
  const post = (address: string, body: string) =>
    fetch(address, { method: 'POST', headers: { 'x-phone-name': 'b' }, body })
  const login = await post(codeLogin.address, body)
  const cookie = login.headers.get('set-cookie')!
  // It outlives the browser, as the login does, and is renewed with it.
  expect(cookie).toMatch(/^picture_b_3000=.*Max-Age=\d+;.*HttpOnly; SameSite=Strict/)
  const { reflushToken } = ((await login.json()) as { data: LoginAnswer }).data
  const renewed = await post(appReflush.address, JSON.stringify({ reflushToken }))
  expect(renewed.headers.get('set-cookie')).toBe(cookie)
  const { data } = (await renewed.json()) as { data: LoginAnswer }
  // Sends the cookie behind another one and with its attributes, so the server has to pick its own
  // pair out of the header.
  const seen = async () =>
    (await fetch(personImg + attachCode, { headers: { cookie: `x=1; ${cookie}` } })).status
  expect(await seen()).toBe(200)
  await ask(loginout, {}, { token: data.token })
  // It may have been asked for before the logout.
  expect(await seen()).toBe(200)
  // Moves the server's clock instead of waiting: right after the logout the picture still opens,
  // ten seconds later it does not.
  await turn('clock', { by: 10_000 })
  expect(await seen()).toBe(401)
})

test('nothing is kept without a login or without a file', async () => {
  expect(await send(files.fileUpload.address, {}, new Uint8Array())).toMatchObject({
    status: 1,
    message: '文件是空的，请重新选择',
  })
  // The token is put back at the end, because later tests send with it. In between even
  // `fileUnloginUpload` is refused, whatever its name says.
  const mine = token
  token = ''
  for (const key of [files.fileUnloginUpload.address, files.imgUpload.address])
    expect(await send(key)).toMatchObject({ status: 1401 })
  token = mine
})

test('thumbnails have the size that is asked for', async () => {
  const { attachCode } = (await send(files.uploadUrl.address)).data as Entry
  const size = async (query: string) => {
    const reply = await fetch(`${personImg}${attachCode}${query}`)
    const { width, height } = await sharp(await reply.arrayBuffer()).metadata()
    return [width, height]
  }
  expect(await size('?w=120&h=120')).toEqual([120, 120])
  // From 900 × 600, a width of 520 gives a height of 600 × 520 / 900 = 346.67, rounded to 347. The
  // zeros of the next query leave the size alone.
  expect(await size('?mode=3&w=520')).toEqual([520, 347])
  expect(await size('?mode=4&w=0&h=0')).toEqual([900, 600])
})

test('a picture that can only be stored shows by its name', async () => {
  // Half a file cannot be decoded, so no thumbnail can come from it; the reply still has to be a
  // picture, in WebP.
  const whole = await sharp(photo).avif().toBuffer()
  const { attachCode } = (
    await send(files.uploadUrl.address, {}, whole.subarray(0, whole.length / 2), 'IMG_1.heic')
  ).data as Entry
  const reply = await fetch(`${personImg}${attachCode}?w=120&h=120`)
  expect([reply.status, reply.headers.get('content-type')]).toEqual([200, 'image/webp'])
})

test('a drawing shows nothing of the files that lie beside it', async () => {
  const [face] = (await send(files.fileUnloginUpload.address)).data as [Entry]
  // The code of the other file, used as a relative address, would lead a renderer to that file if
  // it looked beside the drawing.
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="90" height="60"><rect width="90" height="60" fill="#fff"/>
    <image href="${face.attachCode}" width="90" height="60"/></svg>`
  const drawing = (await send(files.uploadUrl.address, {}, new TextEncoder().encode(svg), 'a.svg'))
    .data as Entry
  const seen = await (await fetch(`${personImg}${drawing.attachCode}?w=90&h=60`)).arrayBuffer()
  const { channels } = await sharp(seen).stats()
  // The photo's #2a6 is 34, 170, 102, so the lowest values would fall to these if it were drawn
  // over the white. A minimum of 255 in the three colours means that each pixel is white.
  expect(channels.slice(0, 3).map(({ min }) => min)).toEqual([255, 255, 255])
})

test('videos play from any place, and a cover leads back to its video', async () => {
  const bytes = new Uint8Array(1000).map((_, index) => index)
  const { attachCode, url } = (await send(files.uploadUrl.address, {}, bytes, 'a.mp4')).data as Entry
  const part = async (range: string) => {
    const reply = await fetch(url, { headers: { range } })
    return [
      reply.status,
      reply.headers.get('content-range'),
      [...new Uint8Array(await reply.arrayBuffer())].length,
    ]
  }
  expect(await part('bytes=0-')).toEqual([206, 'bytes 0-999/1000', 1000])
  // The last byte is 999: an end beyond it is cut back, `-5` counts from the end, and a start at
  // 1000 cannot be satisfied.
  expect(await part('bytes=990-1200')).toEqual([206, 'bytes 990-999/1000', 10])
  expect(await part('bytes=-5')).toEqual([206, 'bytes 995-999/1000', 5])
  expect((await part('bytes=1000-'))[0]).toBe(416)
  const frame = await fetch(`${url}&x-oss-process=video/snapshot,t_3000,f_png`)
  expect(frame.headers.get('content-type')).toBe('image/png')
  expect(attachCode).toHaveLength(32)
})

test('a page or drawing with scripts never runs in the name of the app', async () => {
  for (const name of ['a.html', 'b.svg', 'c.xhtml']) {
    const { url } = (await send(files.uploadUrl.address, {}, Buffer.from('<script>1</script>'), name))
      .data as Entry
    const { headers } = await fetch(url)
    // `sandbox` makes a browser open the page without scripts and in an origin of its own, unless
    // the policy allows them again; `nosniff` keeps it from taking the file for another type.
    expect([name, headers.get('content-security-policy')]).toEqual([name, expect.stringContaining('sandbox')])
    expect(headers.get('x-content-type-options')).toBe('nosniff')
  }
})

test('the helmet check can fail', async () => {
  // The verdict holds for one check: the second upload passes again without a reset.
  await turn('verdict', { kind: 'helmet', result: 'fail' })
  expect((await send(files.imgUpload2.address)).data).toMatchObject({ hasAi: '1', aiQualified: '0' })
  expect((await send(files.imgUpload2.address)).data).toMatchObject({ hasAi: '1', aiQualified: '1' })
})
