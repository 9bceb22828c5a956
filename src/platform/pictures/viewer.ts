import { showImagePreview } from 'vant'
import 'vant/es/image-preview/style'
import { onBackKey } from '../pages/back'

export function view(images: string[], startPosition: number, loop: boolean): void {
  const letBack = onBackKey(() => {
    shown?.close()
    return true
  })
  // Far enough to read a type plate.
  const shown = showImagePreview({ images, startPosition, loop, maxZoom: 8, onClose: letBack })
}
