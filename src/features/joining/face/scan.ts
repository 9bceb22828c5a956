import { createApp, type App } from 'vue'
import { getBrightness, setBrightness } from '@/platform/device'
import { showOnlyText } from '@/platform/feedback'

/** The result of a picture: accepted, the user has left, or another attempt with a hint about the last one. */
export type Judgement = 'passed' | 'left' | { hint: string }
export type Judge = (picture: string) => Promise<Judgement>

/**
 * Shows the front camera and passes pictures of the user's face to `judge`, as data URLs, until one is accepted or he
 * leaves. The screen is set to full brightness meanwhile. `purpose` tells the user why.
 */
export async function openFaceWithFrontCamera(judge: Judge, purpose?: string): Promise<boolean> {
  const view = await import('./FaceScan.vue').catch(() => undefined)
  if (!view) {
    showOnlyText('网络不好，请重试')
    return false
  }
  const before = await getBrightness().catch(() => undefined)
  await setBrightness({ value: 1 }).catch(() => {})
  const place = document.body.appendChild(document.createElement('div'))
  let scan: App | undefined
  try {
    return await new Promise<boolean>((resolve) => {
      scan = createApp(view.default, { judge, purpose, onEnd: resolve })
      scan.mount(place)
    })
  } finally {
    scan?.unmount()
    place.remove()
    if (before) setBrightness(before).catch(() => {})
  }
}
