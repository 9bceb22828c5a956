/*
 * Brings a profile picture from the camera or album to the server and returns its code. Consent is
 * asked after the source is known, because it concerns that source alone. A cancelled step or a
 * failed check of type or size ends with undefined, while an upload error reaches the caller.
 */
import { uploadUrl } from '@/api/files'
import { complianceTip, tipOf } from '@/features/consent'
import { chooseOne, hideLoading, showLoading, showOnlyText } from '@/platform/feedback'
import { files } from '@/platform/files'
import { choosePictures, compressToSend } from '@/platform/pictures'

const [MOST, KINDS] = [20, /\.(jpe?g|png)$/i]

type Source = 'camera' | 'album'

const askOnce = (access: Source) =>
  complianceTip({
    ...tipOf(access, '头像', '用于获取您上传头像过程中的文件'),
    type: access,
    authModule: 'PERFECR_INFO_PHOTO',
  })

/**
 * Lets the user take or choose a profile picture, after he has given his consent. Answers its code once it is stored.
 */
export async function takeAvatar(
  agrees: (access: Source) => Promise<boolean> = askOnce,
): Promise<string | undefined> {
  const source = await chooseOne({ camera: '拍照', album: '从相册中选择' })
  if (!source || !(await agrees(source))) return
  const [path] = await choosePictures({ source })
  if (!path) return
  if (!KINDS.test(path)) return showOnlyText('请选择jpg、png格式的图片') as undefined
  const small = await compressToSend(path)
  try {
    // The limit applies after compression: 20 × 1,048,576 = 20,971,520 bytes still pass.
    if ((await files.read(small)).size > MOST * 1_048_576)
      return showOnlyText(`选中文件大小超出最大限制${MOST}M,请重新选择`) as undefined
    showLoading('上传中...')
    const { code } = await uploadUrl(small)
    hideLoading()
    return code
  } finally {
    // If compression returned the original path, the set holds it once and it is removed once.
    for (const one of new Set([path, small])) void files.remove(one)
  }
}
