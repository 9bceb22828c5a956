/*
 * Sends the same photo through each upload endpoint, collects the attachCode from every answer,
 * and expands the codes into the addresses under which a picture can be asked for. A logged-in
 * phone must load them all. A visitor's phone must load none that come from the personal uploads,
 * yet still one from uploadPicture. Loading is tried inside the phone's own page, so a request
 * goes out the way an image of the app would send it.
 */
import { readFileSync } from 'node:fs'
import { expect } from 'vitest'
import * as attachments from '../src/api/attachments'
import { OGM_BASE, WEB_SERVER_URL } from '../src/api/env'
import * as files from '../src/api/files'
import { codeLogin } from '../src/api/accounts'
import { journey } from './journey'
import type { Phone } from './phone'

/** Every endpoint that takes a picture, with the form's field for it. */
const uploads: [address: string, field: string, form?: Record<string, string>][] = [
  [files.imgUpload.address, 'newfile', { type: '1' }],
  [files.fileUnloginUpload.address, 'file'],
  [files.fileUpload.address, 'file'],
  [files.uploadUrl.address, 'file'],
  [files.upInvoice.address, 'file'],
  [files.uploadPicture.address, 'uploadFile'],
  [files.attachUpload.address, 'uploadFile'],
  [files.imgUpload2.address, 'uploadFile'],
]
/** Of these, the ones that bring identity cards, faces, signatures and vouchers. */
const personal = [
  files.imgUpload.address,
  files.fileUnloginUpload.address,
  files.fileUpload.address,
  files.attachUpload.address,
]

/** Every form of address under which the app shows a stored picture. */
const formsOf = (code: string): string[] => [
  ...[false, true].flatMap((authenticated) => {
    // Both values of the flag are taken, so a code gives two pairs of url and thumbUrl here, four
    // addresses.
    const { url, thumbUrl } = attachments.getImgFieldsCeph(code, authenticated)
    return [url, thumbUrl]
  }),
  attachments.formatImageUrl(code).url,
  attachments.formatImageUrl(code).thumbUrl,
  attachments.getFileUrl(code),
  attachments.serviceFile(code),
  attachments.servicePicture(code, 820),
  attachments.personPicture(code),
  `${OGM_BASE}/system/file/download?attachCode=${code}`,
  `${WEB_SERVER_URL}system/file/download?attachCode=${code}&.jpg`,
]

/** Which of the addresses show a picture in an `<img>` on this phone. */
const shownOn = (phone: Phone, addresses: string[]) =>
  phone.page.evaluate(async (all) => {
    const shows = (address: string) =>
      new Promise<boolean>((resolve) => {
        const image = new Image()
        // A picture one pixel wide counts as not shown, although it loads without an error.
        image.onload = () => resolve(image.naturalWidth > 1)
        // Resolving with false instead of rejecting keeps one broken address from ending
        // Promise.all for the others.
        image.onerror = () => resolve(false)
        image.src = address
      })
    const shown = await Promise.all(all.map(shows))
    // Promise.all keeps the order of its input, so the index fits. Returning the addresses and not
    // a count lets a failed comparison name those that differ.
    return all.filter((_, index) => shown[index])
  }, addresses)

journey(
  'pictures show under every address, those of persons only to who is logged in',
  async ({ phone, another, server }) => {
    const send = async (address: string, body: BodyInit, headers: Record<string, string>) => {
      const response = await fetch(server.url + address, { method: 'POST', body, headers })
      return JSON.stringify(await response.json())
    }
    const login = JSON.stringify({ phone: '13900000001', verificationCode: '246810' })
    // An answer without a token makes exec return null, and the test stops here with a TypeError.
    const token = /"token":"(\w+)"/.exec(
      await send(codeLogin.address, login, { 'content-type': 'application/json' }),
    )![1]!
    const photo = new Blob([readFileSync('tests/photo.jpg')], { type: 'image/jpeg' })
    const codes = new Map<string, string>()
    for (const [address, field, more = {}] of uploads) {
      const form = new FormData()
      for (const [name, value] of Object.entries(more)) form.append(name, value)
      form.append(field, photo, '屋顶.jpg')
      // The code is searched for in the answer's text, so it may stand at any depth and
      // differently shaped answers need no cases of their own.
      codes.set(address, /"attachCode":"(\w{32})"/.exec(await send(address, form, { token }))![1]!)
    }

    const all = [...codes.values()].flatMap(formsOf)
    // Four personal uploads with 12 forms of address each make 48 addresses.
    const guarded = personal.flatMap((address) => formsOf(codes.get(address)!))
    await phone.logIn('01')
    expect(await shownOn(phone, all)).toEqual(all)

    const visitor = await another()
    await visitor.passGuide()
    server.troubled = true
    expect(await shownOn(visitor, guarded)).toEqual([])
    // Without this check, the empty list above could also come from a phone on which no picture
    // loads at all.
    expect(
      await shownOn(visitor, [attachments.getDownloadUrlCeph(codes.get(files.uploadPicture.address)!)]),
    ).toHaveLength(1)
  },
)
