import { addAccessRecord, askAccess, askPrivacy, CAMERA_PRIVACY } from '@/features/consent'
import { device } from '@/platform/device'
import { permissionOf } from '@/platform/device/permissions'
import { askConsent } from '@/platform/feedback'
import { openForResult, open, type ChannelMessages } from '@/platform/pages'
import { alsoToAlbum, choosePictures, type Choice } from '@/platform/pictures'
import { storage } from '@/platform/storage'
import { actionUniversalReport } from '@/session'
import { recordFilm } from './films/record'

interface Scene {
  /** The prefix of the storage keys for the user's consent. */
  key: string
  feature: string
  camera: string
  album: string
}
const work: Scene = {
  key: 'GDZX',
  feature: '工单执行',
  camera: '用于您拍摄服务过程中的服务成果物照片',
  album: '用于您上传工单执行过程中的服务成果物',
}
const help: Scene = {
  key: 'BZFK',
  feature: '帮助与反馈',
  camera: '用于您拍摄问题反馈的照片',
  album: '用于您从相册中选择用于问题反馈的身份证照片',
}
const problem: Scene = {
  key: 'WTFK',
  feature: '问题反馈',
  camera: '用于您拍摄用于反馈问题的照片',
  album: '用于您选择您相册内的照片',
}

/** The purposes of pictures, by `flag`. Other purposes need no consent of their own. */
const SCENES: Record<number, Scene> = { 0: help, 2: work, 4: work, 5: work, 8: work, 9: problem }

/** The labels of the sources for pictures. */
export const SOURCES = {
  'engin-camera': '工程相机',
  camera: '拍摄',
  album: '从手机相册选择',
  film: '拍视频',
}
export type Source = keyof typeof SOURCES
/** The labels of the sources where documents can be chosen, too. */
export const FILE_SOURCES = { camera: '拍照', album: '从相册中选择', file: '选择本地文件' }

interface Wanted {
  /** The purpose, by its number. */
  flag?: number
  count?: number
  /** The album offers videos, too. */
  films?: boolean
  /** The order whose watermark the camera draws. */
  orderCode?: string
  /** Stores each new picture permanently. Without it the picture is a temporary copy. */
  keep?: Choice['keep']
}

/** Takes pictures from a source that the user has already chosen. */
export async function takeFrom(
  source: Source,
  { flag = 0, count = 9, films, orderCode, keep }: Wanted,
): Promise<string[]> {
  if (source === 'film') {
    const film = await recordFilm()
    return film ? [film] : []
  }
  if (source === 'engin-camera') {
    const photo = await takeEngineeringPhoto({ orderCode })
    return photo ? [photo] : []
  }
  const scene = SCENES[flag]
  if (scene) {
    const key = `${scene.key}_${source === 'camera' ? 'camera' : 'photoLibrary'}`
    if (!(await askAccess(source, { key, feature: scene.feature, purpose: scene[source] }))) return []
  }
  addAccessRecord(source, true, scene?.feature ?? '')
  const chosen = await choosePictures({ source, count, films, keep })
  // Also saves new photos to the user's album.
  if (source === 'camera') for (const path of chosen) alsoToAlbum(path).catch(() => {})
  return chosen
}

/** Asks the user once for consent to use a close-up photo of himself. */
export async function askNearPhoto(): Promise<boolean> {
  if (storage.get('FWRYIMGprivacy') === 'FWRYIMGagree') return true
  const { confirm } = await askConsent({
    title: '是否同意上传近照？',
    content: '以上信息仅用于验收工单执行结果',
    closable: true,
  })
  if (confirm) storage.set('FWRYIMGprivacy', 'FWRYIMGagree')
  return confirm
}

/** Asks the user once to accept the privacy policy of the watermark camera, and its use of the camera. */
export async function askEngineeringCamera(): Promise<boolean> {
  const summary = { key: 'GCXJprivacy', value: 'GCXJagree', title: '工程相机-隐私政策概要' }
  const use = { key: 'GCXJ_camera', feature: '工程相机', purpose: '用于您使用工程相机拍摄照片' }
  return (await askPrivacy(CAMERA_PRIVACY, summary)) && (await askAccess('camera', use))
}

type CameraStep = ChannelMessages['sendSopDataFromWorkDesk']['sopData'][number]

/**
 * Opens the watermark camera for one photo. Answers its local path, or undefined if the user leaves without a photo.
 * For an order the photo gets the order's watermark, with the project and task in `step`.
 */
export function openMarkCamera(
  given: { orderCode?: string; workOrderCode?: string; step?: CameraStep } = {},
): Promise<string | undefined> {
  const { step, ...order } = given
  return openForResult(
    'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera',
    { ...order, index: 0, openType: 1, openPicReturn: true },
    {
      animationType: 'fade-in',
      success: ({ channel }) => step && channel.emit('sendSopDataFromWorkDesk', { sopData: [step] }),
    },
  )
}

/** Asks for consent, and takes a photo with a watermark. */
export async function takeEngineeringPhoto(given: { orderCode?: string } = {}): Promise<string | undefined> {
  return (await mayOpenCamera()) ? openMarkCamera(given) : undefined
}

/**
 * Opens the camera with the user's own watermark. The photos are saved to his album. Answers whether he has given his
 * consent.
 */
export async function openEngineeringCamera(): Promise<boolean> {
  const may = await mayOpenCamera()
  if (!may) return false
  open('pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera', { openType: 1 })
  // An iPhone asks for the permission to save photos together with the one for the camera.
  if (device.system === 'ios') storage.set('GCXJ_photoLibrary', 'agree')
  for (const access of ['location', 'camera', 'album'] as const)
    addAccessRecord(access, (await permissionOf(access)) !== 'denied', '工程相机')
  return true
}

async function mayOpenCamera(): Promise<boolean> {
  if (!(await askEngineeringCamera())) return false
  actionUniversalReport({
    eventName: '打开工程相机',
    page: '工作台',
    element: '工程相机菜单',
    modelType: 2,
    nextPage: '工程相机',
  })
  return true
}
