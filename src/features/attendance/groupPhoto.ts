import { computed, onScopeDispose, reactive, ref } from 'vue'
import { servicePicture } from '@/api/attachments'
import type { CallFailure } from '@/api/failure'
import type { HelmetCheck } from '@/api/records/attendance'
import { newRequestId } from '@/api/request'
import { imgUpload2 } from '@/api/files'
import { takeEngineeringPhoto } from '@/features/media'
import { whenBetter } from '@/lib/again'
import { confirmBox } from '@/platform/feedback'
import { files } from '@/platform/files'
import { compressToSend } from '@/platform/pictures'
import { storage } from '@/platform/storage'
import type { PhotoState } from './signIn'

/** A photo of everybody at the site, kept with the draft of the sign-in. */
export interface GroupPhoto {
  /** On this phone. */
  path: string
  requestId: string
  /** What the server said of it, once it has it. */
  aiCheckInfo?: HelmetCheck & {
    /** The photo with the check's marks, large and small. */
    aiDownloadUrl?: string
    aiThumbnailUrl?: string
  }
}

async function mayCheck(): Promise<boolean> {
  if (storage.get('JTZIMGprivacy') === 'JTZIMGagree') return true
  const { confirm } = await confirmBox({
    title: '是否同意上传施工现场施工人员集体照？',
    content:
      '为保障服务单执行过程中的施工安全，我们需要获取您的施工人员集体照片进行安全帽佩戴检测，将由澜图天镜提供技术支持完成核验。',
    cancelText: '不同意',
    confirmText: '同意',
  })
  if (confirm) storage.set('JTZIMGprivacy', 'JTZIMGagree')
  return confirm
}

/** The group photo of a sign-in: taken with the watermark camera, then sent and checked for helmets. */
export function useGroupPhoto(kept: { photo: GroupPhoto | null }) {
  /** The photo that is on its way. */
  const sending = ref<string>()
  const percent = ref(0)
  /** What the user sees of the check. */
  const shown = ref<'checking' | 'result'>()
  const photo = computed(() => kept.photo)
  const aiCheckInfo = computed(() => kept.photo?.aiCheckInfo)
  const qualified = computed(() => aiCheckInfo.value?.aiQualified === '1')
  const state = computed<PhotoState>(() => {
    if (!photo.value) return 'none'
    if (aiCheckInfo.value) return 'sent'
    return sending.value === photo.value.requestId ? 'sending' : 'failed'
  })

  let cameraOpen = false
  async function photograph() {
    if (cameraOpen) return
    cameraOpen = true
    try {
      const path = (await mayCheck()) && (await takeEngineeringPhoto())
      if (!path) return
      kept.photo = { path, requestId: newRequestId() }
    } finally {
      cameraOpen = false
    }
    await check()
  }

  /** Sends the photo and shows what the server says of it. */
  async function check() {
    shown.value = 'checking'
    await send()
  }

  let unanswered = false
  whenBetter(() => void (unanswered && state.value === 'failed' && send()))

  async function send() {
    const { path, requestId } = kept.photo!
    if (sending.value === requestId) return
    sending.value = requestId
    unanswered = false
    percent.value = 0
    const current = () => kept.photo?.requestId === requestId
    const onProgress = (done: number) => void (current() && (percent.value = done))
    let light = path
    try {
      light = await compressToSend(path).catch(() => path)
      const answer = await imgUpload2(light, {}, { requestId, onProgress })
      if (current()) take(answer)
    } catch (failure) {
      // He has read why. The photo stays for another try.
      if (!current()) return
      shown.value = undefined
      unanswered = !(failure as Partial<CallFailure>).refused
    } finally {
      if (light !== path) void files.remove(light).catch(() => {})
      if (sending.value === requestId) sending.value = undefined
    }
  }

  function take({ safetyPicture, aiSafetyPicture, hasAi, aiQualified }: HelmetCheck) {
    const checked = String(hasAi) === '1'
    kept.photo!.aiCheckInfo = {
      safetyPicture,
      aiSafetyPicture,
      hasAi: String(hasAi),
      aiQualified: String(aiQualified),
      ...(checked && {
        aiDownloadUrl: servicePicture(aiSafetyPicture, 1080),
        aiThumbnailUrl: servicePicture(aiSafetyPicture, 820),
      }),
    }
    if (checked) later(1000, showResult)
    else shown.value = undefined
  }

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
    if (kept.photo) void files.remove(kept.photo.path).catch(() => {})
    kept.photo = null
  }

  // The app was closed while it was on its way.
  if (state.value === 'failed') void send()

  return reactive({
    photo,
    aiCheckInfo,
    qualified,
    state,
    percent,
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
