import { drawLine, drawText, type Marks } from './marks'

/** The picture as it is now. It stays open: reading it anew for each mark would take longer than drawing. */
let picture: Blob
let canvas: OffscreenCanvas | undefined
let last: Promise<unknown> = Promise.resolve()

onmessage = ({ data }: MessageEvent<Blob | Marks>) => {
  if (!(data instanceof Blob)) return void (last = last.then(() => answer(data)))
  picture = data
  // One that can't be read is told when something is to be drawn into it.
  last = open().catch(() => {})
}

async function open(): Promise<OffscreenCanvas> {
  const opened = await createImageBitmap(picture)
  const sheet = new OffscreenCanvas(opened.width, opened.height)
  const pen = sheet.getContext('2d', { alpha: false })!
  // What is clear in the picture has no colour of its own.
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
    // It may have been drawn already.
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
