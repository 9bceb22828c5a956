import { computed, ref } from 'vue'
import { getImgFieldsCeph } from '@/api/attachments'
import { getWaterMarkLastPhoto } from '@/api/camera'
import { photosOf, WaitingPhotos } from '@/features/photos'
import { showOnlyText } from '@/platform/feedback'
import { open, preload, usePage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { actionUniversalReport, session, UserRole } from '@/session'
import { albumRecord, FREE } from './free'
import { useRemark } from './useRemark'
import type { useWatermark } from './useWatermark'

const ALBUM = 'pages/page/workspace/logStatistics/logStatistics'
/** The roles without an administrator. */
const alone: string[] = [
  UserRole.WT_ARTISAN,
  UserRole.NON_ORDER_ENGINEER,
  UserRole.QVX_BUSINESS_CENTER,
  UserRole.QVX_BUSINESS_CENTER_PROVIDER,
  UserRole.QVX_BUSINESS_CENTER_CLIENT,
]

/**
 * The part of the camera that is only for photos without an order: album, sharing, and the remark for the next photos.
 */
export function useFree(water: ReturnType<typeof useWatermark>) {
  const page = usePage('pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera')
  const hasAdministrator = !alone.includes(session.roleKind)
  const synced = ref(Number(storage.get('sop_synchronous')) !== 1)
  /** Whether the administrator sees the photos, too; undefined if the user has none. */
  const shared = computed(() => (hasAdministrator ? synced.value : undefined))
  const { remark, load: loadRemark, corrected } = useRemark(() => water.waterInfo.value.templateId)
  const remarking = ref(false)
  /** The URL of the last photo from an earlier visit. */
  const earlier = ref('')
  const waiting = computed(() => photosOf('').filter(({ kind }) => kind === FREE))

  const report = (eventName: string, element: string, nextPage = '') =>
    actionUniversalReport({ eventName, page: '工程相机', element, modelType: 2, nextPage })

  function share() {
    synced.value = !synced.value
    storage.set('sop_synchronous', synced.value ? 0 : 1)
    showOnlyText(`同步管理员已${synced.value ? '开启' : '关闭'}`)
    report(synced.value ? '拍照同步管理员' : '拍照不同步管理员', '拍照同步管理员按钮')
  }
  function openAlbum() {
    report('查看相册', '相册按钮', '相册')
    open(ALBUM, { type: 'album' })
  }
  function openQuickRemark() {
    report('快速备注', '快速备注按钮', '备注浮窗')
    remarking.value = true
  }

  /** Call this when the watermark is loaded. */
  async function begin() {
    page.on('waterRemarkUpdated', corrected)
    page.on('waterPhotoKept', ({ attachCode }) => {
      earlier.value = getImgFieldsCeph(attachCode).thumbUrl
      showOnlyText('上传成功')
    })
    void loadRemark()
    void preload([ALBUM, 'pages/page/watermarkPhoto/albumPreView/albumPreView'])
    void WaitingPhotos.fetch()
    const last = await getWaterMarkLastPhoto({}, { quiet: true }).catch(() => undefined)
    if (last?.ok && last.data) earlier.value ||= getImgFieldsCeph(last.data).thumbUrl
  }

  /** The album's record of a new photo. */
  const recordOf = (record: Parameters<typeof albumRecord>[0]) =>
    albumRecord(record, water.address.value, { shared: !!shared.value, remark: remark.value })

  return {
    shared,
    remark,
    remarking,
    earlier,
    waiting,
    report,
    share,
    openAlbum,
    openQuickRemark,
    begin,
    recordOf,
  }
}
