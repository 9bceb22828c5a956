/** The user's consents to the use of camera, album, location and the like, by feature. */
import { addAccessRecord, type Access } from '@/features/consent'
import { storage } from '@/platform/storage'

interface Scene {
  name: string
  /** The permission, and the storage key of the user's answer. The first of `values` means yes. */
  uses: {
    access: Access
    key: string
    values?: readonly [yes: unknown, no: unknown]
    /** The same answer counts for camera and album. */
    both?: boolean
  }[]
}

const FLAG = ['1', '0'] as const
const CHAT = [true, false] as const
const pictures = (key: string) => ({ access: 'camera', key, values: FLAG, both: true }) as const

/** All features that ask for the user's consent once before they use camera, album, location, microphone or files. */
export const SCENES: Scene[] = [
  {
    name: '工单执行',
    uses: [
      { access: 'camera', key: 'GDZX_camera' },
      { access: 'album', key: 'GDZX_photoLibrary' },
      { access: 'location', key: 'FWDZX_location' },
    ],
  },
  {
    name: '工程相机',
    uses: [
      { access: 'camera', key: 'GCXJ_camera' },
      { access: 'album', key: 'GCXJ_photoLibrary' },
      { access: 'location', key: 'GCXJ_location' },
    ],
  },
  {
    name: '沟通',
    uses: [
      { access: 'camera', key: 'QXImCamera', values: CHAT },
      { access: 'album', key: 'QXImGallery', values: CHAT },
      { access: 'microphone', key: 'QXImMicrophone', values: CHAT },
      { access: 'files', key: 'QXImFileManage', values: CHAT },
    ],
  },
  {
    name: '完善个人信息',
    uses: [
      { access: 'camera', key: 'WSXX_camera' },
      { access: 'album', key: 'WSXX_photoLibrary' },
    ],
  },
  {
    name: '问题反馈',
    uses: [
      { access: 'camera', key: 'WTFK_camera' },
      { access: 'album', key: 'WTFK_photoLibrary' },
    ],
  },
  {
    name: '帮助与反馈',
    uses: [
      { access: 'camera', key: 'BZFK_camera' },
      { access: 'album', key: 'BZFK_photoLibrary' },
    ],
  },
  { name: '设备返修', uses: [{ access: 'camera', key: 'SBFX_camera' }] },
  { name: '离场视频质检', uses: [{ access: 'camera', key: 'SPZJ_camera' }] },
  { name: '社区发布', uses: [pictures('ECOLOGICAL_COMMUNITY_publish')] },
  { name: '社区提问', uses: [pictures('ECOLOGICAL_COMMUNITY_ask')] },
  { name: '社区回答', uses: [pictures('ECOLOGICAL_COMMUNITY_answer')] },
  { name: '社区评论', uses: [pictures('ECOLOGICAL_COMMUNITY_COMMENT')] },
  { name: '个人头像', uses: [pictures('PERFECR_INFO_PHOTO')] },
  {
    name: '资料下载',
    uses: [{ access: 'location', key: 'ECOLOGICAL_FILEDOWLOAD_AUTH', values: FLAG }],
  },
  {
    name: '项目签到',
    uses: [{ access: 'location', key: 'FPM_CHILDPROJECT_SIGNIN_location', values: FLAG }],
  },
  {
    name: '项目签退',
    uses: [{ access: 'location', key: 'FPM_CHILDPROJECT_SIGNOUT_location', values: FLAG }],
  },
  {
    name: '项目验收',
    uses: [
      { access: 'camera', key: 'FPM_ACCPETANCE_camera', values: FLAG },
      { access: 'album', key: 'FPM_ACCPETANCE_album', values: FLAG },
    ],
  },
  {
    name: '项目成果物',
    uses: [
      { access: 'camera', key: 'FPM_ACCPETANCE_PRODUCT_camera', values: FLAG },
      { access: 'album', key: 'FPM_ACCPETANCE_PRODUCT_album', values: FLAG },
    ],
  },
]

type Use = Scene['uses'][number]
const valuesOf = ({ values = ['agree', 'disagree'] }: Use) => values

export const isAllowed = (use: Use): boolean => storage.get<unknown>(use.key) === valuesOf(use)[0]

/** Stores the user's consent before the feature has asked, or withdraws it, so that the feature asks again. */
export function allow(scene: Scene, use: Use, yes: boolean): void {
  const [allowed, refused] = valuesOf(use)
  storage.set(use.key, yes ? allowed : refused)
  addAccessRecord(use.access, yes, scene.name)
}
