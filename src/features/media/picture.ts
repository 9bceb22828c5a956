import { reactive, shallowRef } from 'vue'
import { overApp } from '@/platform/feedback/over'
import { previewImgView } from '@/platform/pictures'

export const attached = reactive({ name: '', saves: true })
export const viewer = shallowRef<{ open: (pictures: string[]) => unknown }>()
const start = overApp(() => import('./parts/PictureOver.vue'))

/** Shows an attached picture in full screen, with its name, the screen's watermark and a button to save it. */
export async function viewAttached(name: string, address: string, saves = true): Promise<void> {
  await start()
  // Without a network this viewer may not have been loaded. The simple one then shows the picture if it is on the
  // phone.
  if (!viewer.value) return previewImgView([address])
  Object.assign(attached, { name, saves })
  viewer.value.open([address])
}
