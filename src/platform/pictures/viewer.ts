import { showImagePreview } from 'vant'
import 'vant/es/image-preview/style'
import { onBackKey } from '../pages/back'

let letBack = () => {}

/**
 * Opens the picture viewer. There is only one: a second tap, before it has opened, shows its pictures in the same
 * one.
 */
export function view(images: string[], startPosition: number, loop: boolean, showIndex = true): void {
  letBack()
  letBack = onBackKey(() => {
    shown?.close()
    return true
  })
  // Enough to read a type plate.
  const shown = showImagePreview({
    images,
    startPosition,
    loop,
    showIndex: showIndex && images.length > 1,
    maxZoom: 8,
    closeable: true,
    closeIcon: 'cross',
    closeIconPosition: 'top-left',
    className: 'whole-width',
    onClose: letBack,
  })
}
