export interface Size {
  width: number
  height: number
}

/** Answers the centred part of a picture that fills a view of this shape. `zoom` 2 shows half as much of it. */
export function cropOf(picture: Size, view: Size, zoom = 1): Size & { x: number; y: number } {
  const scale = Math.min(picture.width / view.width, picture.height / view.height) / zoom
  const width = Math.round(view.width * scale)
  const height = Math.round(view.height * scale)
  return {
    x: Math.round((picture.width - width) / 2),
    y: Math.round((picture.height - height) / 2),
    width,
    height,
  }
}
