import { addAccessRecord, askAccess, askPrivacy, CAMERA_PRIVACY } from '@/features/consent'
import { device } from '@/platform/device'
import { permissionOf } from '@/platform/device/permissions'
import { askConsent } from '@/platform/feedback'
import { ask, open, type ChannelMessages } from '@/platform/pages'
import { alsoToAlbum, choosePictures, type Choice } from '@/platform/pictures'
import { storage } from '@/platform/storage'
import { actionUniversalReport } from '@/session'
import { recordFilm } from './films/record'

interface Scene {
  /** Begins the keys under which the consents are stored. */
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

/** For what a page wants pictures, by its number; others ask for no consent of their own. */
const SCENES: Record<number, Scene> = { 0: help, 2: work, 4: work, 5: work, 8: work, 9: problem }

/** Where pictures can come from, as the user reads it. */
export const SOURCES = {
  'engin-camera': '工程相机',
  camera: '拍摄',
  album: '从手机相册选择',
  film: '拍视频',
}
export type Source = keyof typeof SOURCES
/** The same where documents are wanted, too. */
export const FILE_SOURCES = { camera: '拍照', album: '从相册中选择', file: '选择本地文件' }

interface Wanted {
  /** What for, by its number. */
  flag?: number
  count?: number
  /** The album offers films, too. */
  films?: boolean
  /** Whose watermark the engineering camera draws. */
  orderCode?: string
  /** Puts each picture from the phone's camera or album where it is safe, in place of a copy on the phone. */
  keep?: Choice['keep']
}

/** The same for a source that the user has chosen already. */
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
  // What was taken for the work is the user's, too.
  if (source === 'camera') for (const path of chosen) alsoToAlbum(path).catch(() => {})
  return chosen
}

/** Asks once whether the user lets a near photo of himself be used. */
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

/** Asks once whether the user agrees to the privacy text of the camera with the watermark, and to its use. */
export async function askEngineeringCamera(): Promise<boolean> {
  const summary = { key: 'GCXJprivacy', value: 'GCXJagree', title: '工程相机-隐私政策概要' }
  const use = { key: 'GCXJ_camera', feature: '工程相机', purpose: '用于您使用工程相机拍摄照片' }
  return (await askPrivacy(CAMERA_PRIVACY, summary)) && (await askAccess('camera', use))
}

type CameraStep = ChannelMessages['sendSopDataFromWorkDesk']['sopData'][number]

/**
 * Opens the watermark camera for one photo. Answers its local path, or nothing when the user leaves without one.
 * For an order, the photo carries the order's watermark, with what `step` says of project and task.
 */
export function openMarkCamera(
  given: { orderCode?: string; workOrderCode?: string; step?: CameraStep } = {},
): Promise<string | undefined> {
  const { step, ...order } = given
  return ask(
    'pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera',
    { ...order, index: 0, openType: 1, openPicReturn: true },
    {
      animationType: 'fade-in',
      success: ({ channel }) => step && channel.emit('sendSopDataFromWorkDesk', { sopData: [step] }),
    },
  )
}

/** Takes a photo with a watermark. */
export async function takeEngineeringPhoto(given: { orderCode?: string } = {}): Promise<string | undefined> {
  return (await mayOpenCamera()) ? openMarkCamera(given) : undefined
}

/** Opens the camera with the user's own watermark; the photos go into his album. Answers whether he agreed to it. */
export async function openEngineeringCamera(): Promise<boolean> {
  const may = await mayOpenCamera()
  if (!may) return false
  open('pages/page/watermarkPhoto/sop2.0/waterCamera/waterCamera', { openType: 1 })
  // Each photo is put into the album, which an iPhone asks for with the camera.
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
