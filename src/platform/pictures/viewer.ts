import { showImagePreview } from 'vant'
import 'vant/es/image-preview/style'
import { onBackKey } from '../pages/back'

let letBack = () => {}

/** There is one viewer: a second tap, before the first has opened it, shows its pictures in the same. */
export function view(images: string[], startPosition: number, loop: boolean, showIndex = true): void {
  letBack()
  letBack = onBackKey(() => {
    shown?.close()
    return true
  })
  // Far enough to read a type plate.
  const shown = showImagePreview({
    images,
    startPosition,
    loop,
    showIndex: showIndex && images.length > 1,
    maxZoom: 8,
    closeable: true,
    closeIcon: 'cross',
    closeIconPosition: 'top-left',
    onClose: letBack,
  })
}
