import type { Shrinking } from './shrink'

onmessage = async ({ data: { picture, scale, quality, type } }: MessageEvent<Shrinking>) => {
  try {
    const opened = await createImageBitmap(picture)
    const canvas = new OffscreenCanvas(Math.round(opened.width * scale), Math.round(opened.height * scale))
    const pen = canvas.getContext('2d')!
    pen.imageSmoothingQuality = 'high'
    pen.drawImage(opened, 0, 0, canvas.width, canvas.height)
    opened.close()
    postMessage(await canvas.convertToBlob({ type, quality }))
  } catch (error) {
    postMessage(String(error))
  }
}
