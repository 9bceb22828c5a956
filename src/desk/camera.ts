/** The scenes that the simulated camera can show. */
export const SCENES = {
  roof: '屋顶',
  cabinet: '机柜',
  store: '门店',
  helmet: '施工人员',
  portrait: '人像',
  idFront: '身份证头像面',
  idBack: '身份证国徽面',
  electrician: '电工证',
  heights: '高处作业证',
}

/** Turns a drawing of the server into a photo of 12 megapixels, as a phone takes it. */
export async function photoOf(drawing: string): Promise<Blob> {
  const picture = new Image()
  picture.src = drawing
  await picture.decode()
  const canvas = new OffscreenCanvas(4000, 3000)
  canvas.getContext('2d')!.drawImage(picture, 0, 0, 4000, 3000)
  return canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 })
}
