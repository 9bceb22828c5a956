import { cacheImage, getImageCache } from '../pictures/cache'

/** The picture that a watermark carries, from the phone where it was seen before. Without it, it still says everything. */
export async function loadLogo(address: string): Promise<ImageBitmap | undefined> {
  const kept = await getImageCache(address)
  const found = await read(kept)
  if (found || kept === address) {
    if (found) void cacheImage(address)
    return found
  }
  return read(address)
}

async function read(address: string): Promise<ImageBitmap | undefined> {
  try {
    const picture = new Image()
    picture.crossOrigin = 'anonymous'
    picture.src = address
    await picture.decode()
    return await createImageBitmap(picture)
  } catch {
    return
  }
}
