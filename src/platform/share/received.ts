import { now } from '@/lib/time'
import { atDesk, desk } from '../desk'
import { emit } from '../events'
import { showOnlyText } from '../feedback'
import { files } from '../files'
import { atHome, onFront } from '../pages/front'

declare module '../events' {
  interface AppEvents {
    /** Another app shared a picture with this one; the path of its copy. */
    pictureShared: string
  }
}

async function receive(picture: Blob): Promise<void> {
  atHome.value = false
  try {
    const { shrink } = await import('../pictures/shrink')
    const copy = await shrink({ picture, quality: 0.8, type: 'image/jpeg' })
    emit('pictureShared', await files.save(copy, `saved_${now()}.jpg`, 'pictures'))
  } catch (error) {
    console.warn('加载图片失败:', error)
    showOnlyText('图片无法打开，请换一张再分享')
  }
}

/** Looks for a picture that `sw.js` has received, before it started the app. */
async function look(): Promise<void> {
  const shared = await caches.open('shared')
  const picture = await shared.match('/share')
  if (picture && (await shared.delete('/share'))) await receive(await picture.blob())
}

/** Lets other apps share pictures into this one. On a desk the panel beside the phone plays such an app. */
export function hearShares(): void {
  desk.share = receive
  if (atDesk || !('caches' in globalThis)) return
  // Looks after the first page has loaded.
  onFront((front) => void (front && setTimeout(() => void look().catch(() => {}), 1500)), true)
}
