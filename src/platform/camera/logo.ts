import { cacheImage, getImageCache } from '../pictures/cache'

/**
 * Loads the logo of a watermark, from the phone's image cache where it is there. Without a logo the watermark is
 * drawn all the same.
 */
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
