import { cover } from '../feedback/cover'

/** The kinds of code to look for: all, bar codes only, or QR codes only. */
export type Kind = 'all' | 'bar' | 'qr'

/** A code that was read. */
export interface Scanned {
  text: string
  /** As "Code128", "QRCode", "DataMatrix". */
  format: string
  /** Its corners in the picture, as fractions of width and height. */
  corners: { x: number; y: number }[]
  /** The picture in which it was read. */
  picture: Blob
}

/**
 * Opens a full-screen scanner and answers the code, or undefined when the user leaves it. For scanning inside a page
 * there is `ScannerView.vue`.
 */
export async function scanCode(kind: Kind = 'all'): Promise<Scanned | undefined> {
  const { default: screen } = await import('./ScanScreen.vue').catch(() => {
    throw { errMsg: '扫码没有加载完整，请连接网络后重试' }
  })
  return cover<Scanned>(screen, { kind })
}
