import { cover } from '../feedback/cover'

/** What is looked for: any code, bar codes only, or QR codes only. */
export type Kind = 'all' | 'bar' | 'qr'

/** A code that was read. */
export interface Scanned {
  text: string
  /** As "Code128", "QRCode", "DataMatrix". */
  format: string
  /** Where it lies in the picture, as parts of its width and height. */
  corners: { x: number; y: number }[]
  /** The picture in which it was read. */
  picture: Blob
}

/**
 * Lets the user hold the camera at one code, over the whole screen; nothing where he leaves it. For a scanner that
 * goes on reading inside a page there is `ScannerView.vue`.
 */
export async function scanCode(kind: Kind = 'all'): Promise<Scanned | undefined> {
  const { default: screen } = await import('./ScanScreen.vue').catch(() => {
    throw { errMsg: '扫码没有加载完整，请连接网络后重试' }
  })
  return cover<Scanned>(screen, { kind })
}
