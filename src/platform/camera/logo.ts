/** The picture that a watermark carries. Without it, it still says everything. */
export async function loadLogo(address: string): Promise<ImageBitmap | undefined> {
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
