import { attachUpload } from '@/api/files'
import { userFaceInfoInput } from '@/api/people'
import { messageOf } from '@/lib/load'
import { closeWaiting, confirmBox, showWaiting } from '@/platform/feedback'
import { files } from '@/platform/files'
import { getToken } from '@/session'
import { openFaceWithFrontCamera, type Judgement } from './scan'

/** A stored photo of a face that the server accepts for comparisons. */
export interface AcceptedPhoto {
  url: string
  code: string
}

const RULES =
  '请确保满足以下要求并重新拍摄\n1、露出额头、耳朵、人脸正面、不戴帽子\n2、面部光线均匀、无逆光无美颜处理\n3、背景均为白色'

/**
 * Takes photos of the user's face until the server accepts one; undefined if he leaves before. No picture is stored on
 * the phone.
 */
export async function takeFacePhoto(of: {
  userAccount: string
  registerType: string
}): Promise<AcceptedPhoto | undefined> {
  let accepted: AcceptedPhoto | undefined

  async function judge(picture: string): Promise<Judgement> {
    showWaiting()
    try {
      const stored = await upload(picture)
      const photo = { url: stored.url, attachCode: stored.code }
      const { ok, message, msg } = await userFaceInfoInput(
        { ...photo, ...of, submit: '0', token: getToken() },
        { quiet: true },
      )
      closeWaiting()
      if (!ok) {
        const asked = { title: '未识别到可用人脸', content: RULES, confirmText: '好的', showCancel: false }
        await confirmBox(asked)
        return { hint: message || msg || '' }
      }
      accepted = { url: stored.url, code: stored.code }
      await confirmBox({ title: '上传成功', confirmText: '好的', showCancel: false })
      return 'passed'
    } catch (error) {
      closeWaiting()
      // The upload failed, so the server hasn't judged the picture.
      const content = messageOf(error, '上传照片失败，请重试！')
      const { confirm } = await confirmBox({ title: '上传照片失败，请重试！', content, confirmText: '重试' })
      return confirm ? { hint: '' } : 'left'
    }
  }

  await openFaceWithFrontCamera(judge, '将用作您的人员近照')
  return accepted
}

async function upload(picture: string) {
  const [, type = 'image/jpeg', data = ''] = /^data:([^;,]+)[^,]*,(.*)$/s.exec(picture) ?? []
  const bytes = Uint8Array.from(atob(data), (sign) => sign.charCodeAt(0))
  const path = files.hold(new Blob([bytes], { type }), '人员近照.jpg')
  return attachUpload(path, undefined, { quiet: true }).finally(() => files.remove(path))
}
