import { askAccess } from '@/features/consent'

/** The permissions that a chat needs, by the storage key of the user's answer. The settings page changes them, too. */
const uses = {
  QXImMicrophone: { access: 'microphone', purpose: '用于您发送语音消息' },
  QXImCamera: { access: 'camera', purpose: '用于您拍摄并发送照片和视频' },
  QXImGallery: { access: 'album', purpose: '用于您选择并发送相册中的照片和视频' },
  QXImFileManage: { access: 'files', purpose: '用于您选择并发送手机中的文件' },
} as const

/** Asks the user once for a permission. */
export const checkLimit = (key: keyof typeof uses): Promise<boolean> =>
  askAccess(uses[key].access, { key, feature: '沟通', purpose: uses[key].purpose, value: true })
