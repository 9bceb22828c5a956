import { createApp, type App } from 'vue'
import { getBrightness, setBrightness } from '@/platform/device'
import { showOnlyText } from '@/platform/feedback'

/** What comes of one picture: done, the user leaves, or another try, with a word about the last one. */
export type Judgement = 'passed' | 'left' | { hint: string }
export type Judge = (picture: string) => Promise<Judgement>

/**
 * Shows the user himself and hands pictures of his face to `judge`, one after the other, as data addresses, until
 * one has passed or he leaves. The screen lights his face meanwhile.
 * `purpose` tells him what for.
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
