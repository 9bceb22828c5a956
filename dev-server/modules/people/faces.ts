/*
 * Keeps new photos of faces and answers whether somebody can pass the face check. An upload enters
 * `recentPhotos` as waiting and the provider's other administrators get a message; `judgePhoto`
 * then accepts or refuses it. Only acceptance copies the code into the person's record, and that
 * record is what the checks read. The maker's step below and the administrator's endpoint in
 * `members.ts` both end in `judgePhoto`.
 */
import { checkFaceSign, faceSign, userFaceInfoInput } from '../../../src/api/people'
import { now } from '../../clock'
import { on, refuse, whole } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection, newId } from '../../store'
import { verdict } from '../../verdicts'
import { users, who, type User } from '../../who'
import { storedFiles } from '../files'
import { tell } from '../notices/messages'
import { administratorsOf, detailOf, details } from './record'

const step = makerSteps('人员')

/** A new photo of somebody's face. The old one stays valid until the new one is accepted. */
export interface RecentPhoto {
  /**
   * Stays the same when a newer upload replaces a waiting photo, so a message sent earlier with
   * this id still refers to the current one.
   */
  id: string
  userId: string
  attachCode: string
  time: number
  /** 40 waiting, 20 accepted, 10 refused. */
  facialState: 40 | 20 | 10
}

export const recentPhotos = collection<RecentPhoto>('recentPhotos')

const waiting = (userId: string) =>
  recentPhotos.find((one) => one.userId === userId && one.facialState === 40)

/** The roles that must take a photo of their face before the work. */
export const CHECKED = ['1', '5']

/** `false`: there is no photo at all, so the check can't succeed. */
on(checkFaceSign, ({ user, role }) => {
  if (!CHECKED.includes(role.roleDistribute)) return { isSupplier: false, isImage: false }
  const { personPhoto, photoApproved } = detailOf(user.id)
  // An approved photo hides a newer waiting one: such a user gets `isImage: true` without
  // `isWaiting`, and can go on working.
  const isWaiting = !photoApproved && !!waiting(user.id)
  if (!personPhoto && !isWaiting) return false
  return { isSupplier: true, isImage: photoApproved, ...(isWaiting && { isWaiting }) }
})

on(faceSign, ({ data, user }) => {
  // Strips the prefix of a data URL up to its first comma; bare base64 passes through unchanged,
  // and a missing `url` becomes zero bytes, which the next line refuses.
  const bytes = Buffer.from(String(data.url ?? '').replace(/^data:[^,]*,/, ''), 'base64')
  if (bytes.length < 1000) refuse('未识别到人脸，请重试')
  if (!detailOf(user.id).photoApproved) refuse('请先更新您的人员近照')
  if (verdict('face', 'pass') !== 'pass') refuse('人脸比对不一致')
  return true
})

on(userFaceInfoInput, ({ data, user }) => {
  if (who(data.userAccount)?.id !== user.id) refuse('只能提交本人的近照')
  if (storedFiles.get(data.attachCode)?.owner !== user.id) refuse('照片已失效，请重新拍摄')
  // With '0' the photo is only tried out: the request ends here, before anything is stored or
  // anybody is told.
  if (data.submit === '0') {
    if (verdict('face', 'pass') !== 'pass') refuse('未识别到可用人脸')
    return null
  }
  // A newer photo replaces one that is still waiting.
  const { id } = waiting(user.id) ?? { id: newId() }
  const { attachCode } = data
  recentPhotos.add({ id, userId: user.id, attachCode, time: now(), facialState: 40 })
  // The sender is skipped because he can't judge his own photo.
  for (const one of administratorsOf(user.supplierId).filter((each) => each.id !== user.id))
    tell(one.userAccount, {
      scene: 61777,
      extCode: id,
      title: '人员近照待审核',
      content: `${user.name}更新了人员近照，请核对是否为本人。`,
      push: { noticeType: 24 },
    })
  return whole({ code: '000', msg: '近照修改成功，待管理员审核', data: null })
})

/** Accepts or refuses a new photo. */
export function judgePhoto(photo: RecentPhoto, passed: boolean): void {
  // Checked before any change, so a second decision can't overturn the first or send another
  // message.
  if (photo.facialState !== 40) refuse('该近照已审核')
  photo.facialState = passed ? 20 : 10
  // A refusal leaves `personPhoto` and `photoApproved` as they were, so an earlier accepted photo
  // keeps counting.
  if (passed) Object.assign(detailOf(photo.userId), { personPhoto: photo.attachCode, photoApproved: true })
  const content = passed ? '下次开工时按新的近照核对。' : '照片与身份证不符，请重新拍摄。'
  tell(photo.userId, { title: `人员近照审核${passed ? '通过' : '未通过'}`, content, push: { noticeType: 8 } })
}

step('reviewPhoto', {
  title: '审核人员近照',
  records: () =>
    recentPhotos
      .filter(({ facialState }) => facialState === 40)
      .map(({ id, userId }) => ({ id, title: users.get(userId)?.name ?? userId })),
  ways: [
    { title: '通过', more: { passed: true } },
    { title: '不通过', more: { passed: false } },
  ],
  run: (id, { passed }: { passed: boolean }) => judgePhoto(recentPhotos.get(id)!, passed),
})

/** The picture of a user that others see. */
export const pictureOf = ({ id }: User): string => {
  // Reads with `details.get` and falls back to empty strings, so a user without a record yields ''
  // instead of an error.
  const { avatar = '', personPhoto = '' } = details.get(id) ?? {}
  return avatar || personPhoto
}
