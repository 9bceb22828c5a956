import { jpegHead } from './jpegHead'
import type { Shrinking } from './shrink'

onmessage = async ({ data: { picture, scale, width, quality, type } }: MessageEvent<Shrinking>) => {
  try {
    const shareOf = (whole: number) => (width ? Math.min(1, width / whole) : (scale ?? 1))
    const { opened, ...whole } = (await openSmaller(picture, shareOf)) ?? (await open(picture))
    const share = shareOf(whole.width)
    const canvas = new OffscreenCanvas(Math.round(whole.width * share), Math.round(whole.height * share))
    const pen = canvas.getContext('2d')!
    pen.imageSmoothingQuality = 'high'
    // A JPEG has no transparency: what has no colour would be black, as the background of a signature.
    if (type === 'image/jpeg') {
      pen.fillStyle = '#fff'
      pen.fillRect(0, 0, canvas.width, canvas.height)
    }
    pen.drawImage(opened, 0, 0, canvas.width, canvas.height)
    opened.close()
    postMessage(await canvas.convertToBlob({ type, quality }))
  } catch (error) {
    postMessage(String(error))
  }
}

async function open(picture: Blob) {
  const opened = await createImageBitmap(picture)
  return { opened, width: opened.width, height: opened.height }
}

/**
 * Decodes a JPEG directly in a smaller size, in half the time and memory. This ignores its orientation, so one that
 * is rotated is decoded in full size.
 */
async function openSmaller(picture: Blob, shareOf: (width: number) => number) {
  if (typeof ImageDecoder === 'undefined') return
  const head = jpegHead(new Uint8Array(await picture.slice(0, 262_144).arrayBuffer()))
  if (!head || head.turned || shareOf(head.width) > 0.5) return
  const { width, height } = head
  const share = shareOf(width)
  try {
    const decoder = new ImageDecoder({
      data: picture.stream(),
      type: 'image/jpeg',
      desiredWidth: Math.ceil(width * share),
      desiredHeight: Math.ceil(height * share),
    })
    const { image } = await decoder.decode()
    decoder.close()
    return { opened: image, width, height }
  } catch {
    // Not every browser supports this for every picture.
  }
}
