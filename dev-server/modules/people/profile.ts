/** The endpoints for a user's own profile. */
import {
  updateWikiEngineer,
  getzrPersonalInfo,
  updateEngineerBirthday,
  updateEngineerPersonnelDescription,
} from '../../../src/api/people'
import { on, refuse } from '../../on'
import { storedFiles } from '../files'
import { soleProprietorship } from '../money/tax'
import { certificatesOf, certificateShown } from './certificates'
import { pointsForProfile } from './points'
import { pictureOf, recentPhotos } from './faces'
import { detailOf, isRealName, providers } from './record'

// Builds the answer from the account, the detail record and the newest face photo. The state of
// the newest photo goes before an older approval: somebody with an approved photo who has just
// sent another sees the state of the new one. headInfo stays empty until a photo is approved.
on(getzrPersonalInfo, ({ user }) => {
  const { id, name, phone, domainAccount, supplierId, supplierName, roleList } = user
  const detail = detailOf(id)
  const { avatar, nickName, company, personnelDescription, sex, birthday, idCard } = detail
  const newest = recentPhotos.filter((one) => one.userId === id).at(-1)
  return {
    id,
    name,
    phone,
    domainAccount,
    supplierId,
    supplierName,
    roleList,
    avatar,
    nickName,
    company,
    personnelDescription,
    sex,
    birthday,
    idCardInfo: idCard,
    headInfo: detail.personPhoto && detail.photoApproved ? [{ fileId: detail.personPhoto }] : [],
    certificateVOList: certificatesOf(id).map(certificateShown),
    photo: pictureOf(user),
    invitationCode: providers.get(supplierId)?.invitation ?? '',
    orderStatus: detail.pausesOrders ? '20' : '10',
    isRealName: isRealName(detail),
    educationalBackground: detail.educationalBackground ?? '',
    educatBackPhoto: detail.educatBackPhoto ?? '',
    facialState: newest?.facialState ?? (detail.photoApproved ? 20 : 0),
    isSoleProprietorship: soleProprietorship(id),
  }
})

/** Answers the points that the change has earned. */
on(updateWikiEngineer, ({ data, user }) => {
  // All refusals come before the first assignment, so a refused change leaves the profile
  // untouched.
  const { company, avatar, nickName, sex } = data
  const name = data.name.trim()
  if (!['', '0', '1'].includes(sex)) refuse('请选择性别')
  const detail = detailOf(user.id)
  if (name && name !== user.name && isRealName(detail)) refuse('已实名认证，姓名不能修改')
  // Sending back the stored avatar is fine without a look at its file; a new one has to be the
  // user's own upload.
  if (avatar && avatar !== detail.avatar && storedFiles.get(avatar)?.owner !== user.id)
    refuse('头像已失效，请重新上传')
  // An empty avatar keeps the old one, whereas an empty company, nickname or sex clears the field.
  Object.assign(detail, { company, nickName, sex, ...(avatar && { avatar }) })
  if (name) Object.assign(user, { name, shortName: name })
  // Runs after the assignments, since it reads the stored profile. No points are answered as null,
  // not 0.
  return pointsForProfile(user) || null
})

on(updateEngineerPersonnelDescription, ({ data, user }) => {
  // Spreading counts code points, so a simple emoji counts as one character, not two.
  if ([...data.personnelDescription].length > 50) refuse('自我介绍最多50个字')
  detailOf(user.id).personnelDescription = data.personnelDescription
})

on(updateEngineerBirthday, ({ data, user }) => {
  const [year, month, day] = data.birthday.split('-').map(Number)
  const date = new Date(year!, month! - 1, day)
  // Date rolls impossible days over: 2023-02-30 becomes 2 March, whose month differs. Missing or
  // non-numeric parts give NaN, which equals nothing and is refused too.
  if (!(date.getMonth() === month! - 1)) refuse('请选择正确的生日')
  // "1992-3-5" is stored as "1992-03-05"; ageAt compares month and day as text and needs the
  // zeros.
  detailOf(user.id).birthday = [year, month, day].map((part) => String(part).padStart(2, '0')).join('-')
})
