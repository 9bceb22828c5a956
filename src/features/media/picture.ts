import { reactive, shallowRef } from 'vue'
import { overApp } from '@/platform/feedback/over'
import { previewImgView } from '@/platform/pictures'

export const attached = reactive({ name: '', saves: true })
export const viewer = shallowRef<{ open: (pictures: string[]) => unknown }>()
const start = overApp(() => import('./parts/PictureOver.vue'))

/** Shows an attached picture over the whole app, with its name, whose screen it is, and a way to save it. */
export async function viewAttached(name: string, address: string, saves = true): Promise<void> {
  await start()
  // Without a network the phone may have only the plain one, and only pictures of its own.
  if (!viewer.value) return previewImgView([address])
  Object.assign(attached, { name, saves })
  viewer.value.open([address])
}
