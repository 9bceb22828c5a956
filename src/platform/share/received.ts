import { now } from '@/lib/time'
import { atDesk, desk } from '../desk'
import { emit } from '../events'
import { showOnlyText } from '../feedback'
import { files } from '../files'
import { atHome, onFront } from '../pages/front'

declare module '../events' {
  interface AppEvents {
    /** Another app handed the user's picture to this one; where the copy lies. */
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

/** What the phone has handed to `sw.js`, which starts the app for it. */
async function look(): Promise<void> {
  const shared = await caches.open('shared')
  const picture = await shared.match('/share')
  if (picture && (await shared.delete('/share'))) await receive(await picture.blob())
}

/** From now on other apps can share a picture into this one. On a desk there is one other app: the panel beside it. */
export function hearShares(): void {
  desk.share = receive
  if (atDesk || !('caches' in globalThis)) return
  // The first page comes first.
  onFront((front) => void (front && setTimeout(() => void look().catch(() => {}), 1500)), true)
}
