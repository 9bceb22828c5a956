import type { Shrinking } from './shrink'

onmessage = async ({ data: { picture, scale, width, quality, type } }: MessageEvent<Shrinking>) => {
  try {
    const opened = await createImageBitmap(picture)
    const share = width ? Math.min(1, width / opened.width) : (scale ?? 1)
    const canvas = new OffscreenCanvas(Math.round(opened.width * share), Math.round(opened.height * share))
    const pen = canvas.getContext('2d')!
    pen.imageSmoothingQuality = 'high'
    pen.drawImage(opened, 0, 0, canvas.width, canvas.height)
    opened.close()
    postMessage(await canvas.convertToBlob({ type, quality }))
  } catch (error) {
    postMessage(String(error))
  }
}
