import { desk } from '../desk'
import { files } from '../files'

export interface Choice {
  /** Without one, the user picks between camera and album. */
  source?: 'camera' | 'album'
  count?: number
}

/** Lets the user take or choose pictures; answers their local paths, and fails when he leaves without. */
export async function choosePictures({ source, count = 1 }: Choice = {}): Promise<string[]> {
  if (source !== 'album' && desk.camera)
    return [await files.save(desk.camera, `IMG_${Date.now()}.jpg`, 'pictures')]
  const chosen = await new Promise<File[]>((resolve, reject) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = 'image/*'
    input.multiple = count > 1
    if (source === 'camera') input.capture = 'environment'
    input.onchange = () => resolve([...(input.files ?? [])].slice(0, count))
    input.oncancel = () => reject({ errMsg: '已取消选择' })
    input.click()
  })
  return Promise.all(chosen.map((file) => files.save(file, file.name, 'pictures')))
}

/** Makes big pictures small enough to send. The original stays; when it can't be done, its own path comes back. */
export async function compressImg(path: string): Promise<string> {
  try {
    const source = await files.read(path)
    if (source.size <= 307_200) return path
    const picture = await createImageBitmap(source)
    const canvas = new OffscreenCanvas(Math.round(picture.width * 0.4), Math.round(picture.height * 0.4))
    canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const small = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.1 })
    const name = path.split('/').pop()!
    return await files.save(small, name.replace(/(\.\w+)?$/, '2222.jpg'), 'pictures')
  } catch {
    return path
  }
}

export async function saveToAlbum(path: string): Promise<void> {
  const link = document.createElement('a')
  link.href = await files.url(path)
  link.download = path.split('/').pop()!
  link.click()
}

export async function viewPictures(
  addresses: string[],
  index = 0,
  options: { loop?: boolean } = {},
): Promise<void> {
  const [{ showImagePreview }, images] = await Promise.all([
    import('vant'),
    Promise.all(addresses.map(files.url)),
    import('vant/es/image-preview/style'),
  ])
  showImagePreview({ images, startPosition: index, loop: options.loop ?? true })
}
