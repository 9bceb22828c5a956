import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import type { NewWatermarkPhoto } from '@/api/records/camera'
import { keepPhoto, whyInMemory } from '@/features/photos'
import { date } from '@/lib/date'
import { now } from '@/lib/time'
import type { Photo } from '@/platform/camera/photo.worker'
import { desk } from '@/platform/desk'
import { showOnlyText } from '@/platform/feedback'
import { files } from '@/platform/files'
import { alsoToAlbum } from '@/platform/pictures'
import { FREE } from './free'
import type { CameraStep } from './steps'

/** What a photo belongs to, at the time when it was taken. */
export interface Occasion {
  owner: string
  orderCode: string
  step?: CameraStep
  aiQualityState?: boolean
  /** For a photo without an order: the record for the user's album. */
  album?: Omit<NewWatermarkPhoto, 'photoCode'>
}

/** Takes photos. The next one can be taken only when the last one is stored safely. */
export function useShots() {
  const taking = ref(false)
  /** Why a photo for another page couldn't be saved yet. */
  const unsaved = ref('')
  /** Why a photo is only in memory. It may be older than this camera page. */
  const held = computed(() => unsaved.value || whyInMemory())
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
      // The simulated camera's pictures aren't copied into the user's real album. A photo from memory may be deleted
      // already, so errors are only logged.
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

  /** Adds a photo to the upload queue. */
  function queue(photo: Blob, { owner, orderCode, step, aiQualityState, album }: Occasion): Promise<string> {
    const { taskId = '', itemId = '', itemName = '', pointId, replaces } = step?.params ?? {}
    // Only the next photo replaces the old one.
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

  /** Saves a photo for the page that opened the camera. If the disk is full, it tries again until there is space. */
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
