export interface JpegHead {
  width: number
  height: number
  /** Whether its EXIF orientation rotates or mirrors it. */
  turned: boolean
}

/** Reads size and orientation from a JPEG's header; undefined for other formats, or where the header is incomplete. */
export function jpegHead(bytes: Uint8Array): JpegHead | undefined {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  let turned = false
  try {
    if (view.getUint16(0) !== 0xffd8) return
    for (let at = 2; ; at += 2 + view.getUint16(at + 2)) {
      const marker = view.getUint16(at)
      if (marker === 0xffe1 && view.getUint32(at + 4) === EXIF) turned = turnOf(view, at + 10) > 1
      // The start-of-frame segment, which holds the size: all markers from C0 to CF but these three.
      const isFrame = marker >= 0xffc0 && marker <= 0xffcf && ![0xffc4, 0xffc8, 0xffcc].includes(marker)
      if (isFrame) return { height: view.getUint16(at + 5), width: view.getUint16(at + 7), turned }
      if (marker < 0xffc0) return
    }
  } catch {
    return
  }
}

/** "Exif" */
const EXIF = 0x45786966

/** Reads the orientation: tag 0x0112 of the first EXIF directory. */
function turnOf(view: DataView, start: number): number {
  const little = view.getUint16(start) === 0x4949
  const directory = start + view.getUint32(start + 4, little)
  for (let entry = 0; entry < view.getUint16(directory, little); entry++) {
    const at = directory + 2 + 12 * entry
    if (view.getUint16(at, little) === 0x0112) return view.getUint16(at + 8, little)
  }
  return 1
}
