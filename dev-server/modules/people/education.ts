/** The user's level of education, and the check of his real name. */
import { authSave, getEduList, updEduSave } from '../../../src/api/people'
import { idCard as isIdCard } from '../../../src/lib/checks'
import { on, refuse } from '../../on'
import { verdict } from '../../verdicts'
import { storedFiles } from '../files'
import { details, detailOf, identify, isRealName } from './record'
import { protectUploads } from './safe'

/**
 * Ids come from the position, so '初中及以下' is '1' and '硕士及以上' is '6'; inserting or moving a name
 * shifts the ids after it.
 */
const LEVELS = ['初中及以下', '高中', '中专/技校', '大专', '本科', '硕士及以上'].map((name, index) => ({
  id: String(index + 1),
  name,
}))

on(getEduList, () => LEVELS)

on(updEduSave, ({ data, user }) => {
  const { educationalBackground, educatBackPhoto } = data
  const detail = detailOf(user.id)
  // The name is compared and stored, not the id, so a renamed level no longer matches records that
  // hold the old name.
  if (!LEVELS.some(({ name }) => name === educationalBackground)) refuse('请选择学历')
  // Only a changed photo is looked up and protected; sending the old code along with a new level
  // needs no stored file.
  if (educatBackPhoto && educatBackPhoto !== detail.educatBackPhoto) {
    if (!storedFiles.get(educatBackPhoto)) refuse('照片已失效，请重新上传')
    protectUploads(user.id, educatBackPhoto)
  }
  Object.assign(detail, { educationalBackground, educatBackPhoto })
})

// ---- Checking whether name and id number belong together ----

on(authSave, ({ data, user }) => {
  // Upper case makes a final 'x' equal to 'X', so the comparison with other accounts below can't
  // miss a number over its spelling.
  const [name, idCard] = [data.name.trim(), data.idCard.trim().toUpperCase()]
  const detail = detailOf(user.id)
  if (isRealName(detail)) refuse('您已完成实名认证')
  if (!/^[\p{Script=Han}·]{2,20}$/u.test(name)) refuse('请输入身份证上的姓名')
  if (!isIdCard(idCard)) refuse('请输入正确的身份证号')
  if (verdict('realName', 'pass') !== 'pass') refuse('姓名与身份证号不一致，请核对后重试')
  // His own record is left out, or a number already on it would block him.
  if (details.find((one) => one.userId !== user.id && one.idCard === idCard))
    refuse('该身份证号已在其他账号实名')
  identify(user.id, idCard)
  detail.checkedName = true
  Object.assign(user, { name, shortName: name })
})
