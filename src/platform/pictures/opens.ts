/**
 * Whether this phone can show a picture. Many Android phones take photos in the format HEIC, which Chrome there can't
 * open.
 */
export async function opens(picture: Blob): Promise<boolean> {
  const address = URL.createObjectURL(picture)
  const image = new Image()
  try {
    return await new Promise((resolve) => {
      image.onload = () => resolve(true)
      image.onerror = () => resolve(false)
      image.src = address
    })
  } finally {
    URL.revokeObjectURL(address)
  }
}
