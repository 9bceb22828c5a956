import { computed, onScopeDispose, reactive, ref, watch } from 'vue'
import { servicePicture } from '@/api/attachments'
import { imgUpload2 } from '@/api/files'
import type { HelmetCheck } from '@/api/records/attendance'
import {
  dropFile,
  keepSending,
  ownFile,
  picturesTo,
  sendFiles,
  sendingOf,
  takeEngineeringPhoto,
  type OwnFile,
} from '@/features/media'
import { now } from '@/lib/time'
import { askConsent } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import type { PhotoState } from './signIn'

/** A photo of everybody at the site, kept with the draft of the sign-in, and the result of its helmet check. */
export type GroupPhoto = OwnFile & Partial<HelmetCheck> & { takenAt: number }

const toCheck = picturesTo(imgUpload2)

async function mayCheck(): Promise<boolean> {
  if (storage.get('JTZIMGprivacy') === 'JTZIMGagree') return true
  const { confirm } = await askConsent({
    title: '是否同意上传施工现场施工人员集体照？',
    content:
      '为保障服务单执行过程中的施工安全，我们需要获取您的施工人员集体照片进行安全帽佩戴检测，将由澜图天镜提供技术支持完成核验。',
  })
  if (confirm) storage.set('JTZIMGprivacy', 'JTZIMGagree')
  return confirm
}

/**
 * The result of the helmet check in the fields that the sign-in sends, with the addresses of the marked photo in both
 * sizes.
 */
function checkOf({ safetyPicture = '', aiSafetyPicture = '', hasAi, aiQualified }: GroupPhoto) {
  const checked = String(hasAi) === '1'
  return {
    safetyPicture,
    aiSafetyPicture,
    hasAi: String(hasAi ?? ''),
    aiQualified: String(aiQualified ?? ''),
    ...(checked && {
      aiDownloadUrl: servicePicture(aiSafetyPicture, 1080),
      aiThumbnailUrl: servicePicture(aiSafetyPicture, 820),
    }),
  }
}

/** The group photo of a sign-in: it is taken with the watermark camera, uploaded, and checked for helmets. */
export function useGroupPhoto(kept: { photo: GroupPhoto | null }) {
  /** The state of the check that the dialog shows. */
  const shown = ref<'checking' | 'result'>()
  const photo = computed(() => kept.photo)
  const sending = computed(() => kept.photo && sendingOf(kept.photo))
  const aiCheckInfo = computed(() => (kept.photo?.attachCode ? checkOf(kept.photo) : undefined))
  const qualified = computed(() => aiCheckInfo.value?.aiQualified === '1')
  const state = computed<PhotoState>(() => {
    if (!kept.photo) return 'none'
    if (aiCheckInfo.value) return 'sent'
    return sending.value?.error ? 'failed' : 'sending'
  })

  let cameraOpen = false
  async function photograph() {
    if (cameraOpen) return
    cameraOpen = true
    try {
      const path = (await mayCheck()) && (await takeEngineeringPhoto())
      if (!path) return
      kept.photo = { ...ownFile(path), takenAt: now() }
    } finally {
      cameraOpen = false
    }
    await check()
  }

  /** Uploads the photo and shows the result of its check. */
  async function check() {
    shown.value = 'checking'
    await sendFiles([kept.photo!], toCheck)
  }
  keepSending(() => (kept.photo ? [kept.photo] : []), toCheck)

  watch(state, (now) => {
    if (now === 'sent' && aiCheckInfo.value!.hasAi === '1') later(1000, showResult)
    else if (now !== 'sending') shown.value = undefined
  })
  function showResult() {
    shown.value = 'result'
    if (qualified.value) later(3000, () => (shown.value = undefined))
  }

  let timer: ReturnType<typeof setTimeout> | undefined
  function later(milliseconds: number, what: () => void) {
    clearTimeout(timer)
    timer = setTimeout(what, milliseconds)
  }
  onScopeDispose(() => clearTimeout(timer))

  function remove() {
    clearTimeout(timer)
    shown.value = undefined
    if (kept.photo) dropFile(kept.photo)
    kept.photo = null
  }

  return reactive({
    photo,
    aiCheckInfo,
    qualified,
    state,
    percent: computed(() => sending.value?.percent ?? 0),
    shown,
    photograph,
    check,
    remove,
    again() {
      remove()
      return photograph()
    },
  })
}

export type SignInPhoto = ReturnType<typeof useGroupPhoto>
