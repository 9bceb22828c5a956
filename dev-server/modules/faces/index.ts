import { checkFaceSign, faceSign } from '../../../src/api/user'
import { on, refuse } from '../../on'
import { seed } from '../../scenarios'
import { collection } from '../../store'
import { kindsOf, users } from '../../who'
import { verdict } from '../../verdicts'

/** A person's face photo, as far as the maker has approved it. */
interface FacePhoto {
  /** The person's id. */
  id: string
  approved: boolean
}

const facePhotos = collection<FacePhoto>('facePhotos')

/** Kinds of role whose work starts with a look into the camera. */
const CHECKED = ['1', '5']

/** `false` says that there is no photo at all: it is never a pass. */
on(checkFaceSign, ({ user, role }) => {
  if (!CHECKED.includes(role.roleDistribute)) return { isSupplier: false, isImage: false }
  const photo = facePhotos.get(user.id)
  return photo ? { isSupplier: true, isImage: photo.approved } : false
})

on(faceSign, ({ data, user }) => {
  const bytes = Buffer.from(String(data.url ?? '').replace(/^data:[^,]*,/, ''), 'base64')
  if (bytes.length < 1000) refuse('未识别到人脸，请重试')
  if (!facePhotos.get(user.id)?.approved) refuse('请先更新您的人员近照')
  if (verdict('face', 'pass') !== 'pass') refuse('人脸比对不一致')
  return true
})

/** Everybody's photo is approved but one's. */
const WITHOUT_PHOTO = '13900000011'

seed('faces', ['accounts'], () => {
  for (const user of users.all())
    if (user.userAccount !== WITHOUT_PHOTO && kindsOf(user).some((kind) => CHECKED.includes(kind)))
      facePhotos.add({ id: user.id, approved: true })
})
