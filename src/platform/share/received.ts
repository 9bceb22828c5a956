import { now } from '@/lib/time'
import { desk } from '../desk'
import { emit } from '../events'
import { showOnlyText } from '../feedback'
import { files } from '../files'
import { atHome } from '../pages/front'

declare module '../events' {
  interface AppEvents {
    /** Another app handed the user's picture to this one; where the copy lies. */
    pictureShared: string
  }
}

/** From now on other apps can share a picture into this one. On a desk there is one other app: the panel beside it. */
export function hearShares(): void {
  desk.share = async (picture) => {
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
}
