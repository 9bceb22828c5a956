import { reactive, shallowRef } from 'vue'
import { showOnlyText } from '@/platform/feedback'
import { overApp } from '@/platform/feedback/over'

export const attached = reactive({ name: '', saves: true })
export const viewer = shallowRef<{ open: (pictures: string[]) => unknown }>()
const start = overApp(() => import('./parts/PictureOver.vue'))

/** Shows an attached picture over the whole app, with its name, whose screen it is, and a way to save it. */
export async function viewAttached(name: string, address: string, saves = true): Promise<void> {
  await start()
  if (!viewer.value) return showOnlyText('图片无法打开，请确认网络连接')
  Object.assign(attached, { name, saves })
  viewer.value.open([address])
}
