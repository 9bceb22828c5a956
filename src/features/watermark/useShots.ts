import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import type { NewWatermarkPhoto } from '@/api/records/camera'
import { keepPhoto, whyHeld } from '@/features/photos'
import { date, now } from '@/lib/time'
import type { Photo } from '@/platform/camera/photo.worker'
import { desk } from '@/platform/desk'
import { showOnlyText } from '@/platform/feedback'
import { files } from '@/platform/files'
import { alsoToAlbum } from '@/platform/pictures'
import { FREE } from './free'
import type { CameraStep } from './steps'

/** For what a photo is taken, as it was when the shutter was pressed. */
export interface Occasion {
  owner: string
  orderCode: string
  step?: CameraStep
  aiQualityState?: boolean
  /** It belongs to no order: what the user's album keeps of it. */
  album?: Omit<NewWatermarkPhoto, 'photoCode'>
}

/** Takes photos one after the other: the next one can be taken when the last one can't be lost any more. */
export function useShots() {
  const taking = ref(false)
  /** Why the photo that somebody asked for isn't on the phone yet. */
  const unsaved = ref('')
  /** Why a photo is in memory only; it may have been taken before this camera was opened. */
  const held = computed(() => unsaved.value || whyHeld())
  const busy = computed(() => taking.value || !!held.value)
  const last = shallowRef<Blob>()
  let gone = false
  onScopeDispose(() => (gone = true))

  async function shoot(take: () => Promise<Photo>, keep: (photo: Blob) => Promise<string>) {
    if (busy.value) return
    taking.value = true
    try {
      const { photo, thumb } = await take()
      last.value = thumb
      const path = await keep(photo)
      // Nobody wants the pictures of a desk among his own; one that was held in memory may be gone again.
      if (path && desk.camera === 'browser')
        alsoToAlbum(path).catch((error) => console.warn('The photo is not in the album', error))
      return path
    } catch (error) {
      showOnlyText((error as { errMsg?: string }).errMsg ?? '拍照失败，请重试')
      return
    } finally {
      taking.value = false
      unsaved.value = ''
    }
  }

  /** Hands a photo to the queue that sends it. */
  function queue(photo: Blob, { owner, orderCode, step, aiQualityState, album }: Occasion): Promise<string> {
    const { taskId = '', itemId = '', itemName = '', pointId, replaces } = step?.params ?? {}
    // Only one takes its place.
    delete step?.params?.replaces
    return keepPhoto({
      blob: photo,
      thumb: last.value,
      owner,
      orderCode,
      pointId,
      taskId,
      typeId: album ? FREE : itemId,
      typeName: album?.templateName ?? itemName,
      ...(replaces && { more: { replaces } }),
      ...(album && { kind: FREE, more: { ...album } }),
      pageType: step?.type ?? '',
      aiQualityState,
      fileSize: (photo.size / 1024).toFixed(2),
    })
  }

  /** Puts a photo on the phone for whoever asked for it; a full disk is tried again until it has room. */
  async function save(photo: Blob): Promise<string> {
    for (;;)
      try {
        return await files.save(photo, `IMG_${date(now(), 'yyyyMMdd_hhmmss')}.jpg`, 'pictures')
      } catch (error) {
        if (gone) throw error
        unsaved.value = (error as { errMsg: string }).errMsg
        await new Promise((resolve) => setTimeout(resolve, 2000))
      }
  }

  return { busy, held, unsaved, last, shoot, queue, save }
}
