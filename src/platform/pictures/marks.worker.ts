import { drawLine, drawText, type Marks } from './marks'

/** The picture with all marks so far. Its canvas is kept, since decoding it for each mark takes longer than drawing. */
let picture: Blob
let canvas: OffscreenCanvas | undefined
let last: Promise<unknown> = Promise.resolve()

onmessage = ({ data }: MessageEvent<Blob | Marks>) => {
  if (!(data instanceof Blob)) return void (last = last.then(() => answer(data)))
  picture = data
  // An unreadable picture is reported when a mark is to be drawn.
  last = open().catch(() => {})
}

async function open(): Promise<OffscreenCanvas> {
  const opened = await createImageBitmap(picture)
  const sheet = new OffscreenCanvas(opened.width, opened.height)
  const pen = sheet.getContext('2d', { alpha: false })!
  // JPEG has no transparency: transparent parts become white.
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, sheet.width, sheet.height)
  pen.drawImage(opened, 0, 0)
  opened.close()
  return (canvas = sheet)
}

async function answer(marks: Marks) {
  try {
    postMessage((picture = await burn(marks)))
  } catch (error) {
    // The mark may have been drawn before the error, so the next one starts from the last good picture.
    canvas = undefined
    postMessage(String(error))
  }
}

async function burn({ scale, lines = [], texts = [] }: Marks): Promise<Blob> {
  const sheet = canvas ?? (await open())
  const pen = sheet.getContext('2d')!
  pen.setTransform(1 / scale, 0, 0, 1 / scale, 0, 0)
  for (const line of lines) drawLine(pen, line)
  for (const text of texts) drawText(pen, text)
  return sheet.convertToBlob({ type: 'image/jpeg', quality: 0.88 })
}
