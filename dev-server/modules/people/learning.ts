/*
 * Reports which basic certificates people have passed: a user's own list, and a paged overview of
 * a team for its administrator. Both take their results from `passedBy`, so nothing is stored
 * here.
 */
import { validList } from '../../../src/api/knowledge'
import { getTeamLearnPage } from '../../../src/api/personalCenter'
import { on, page, refuse } from '../../on'
import { BASIC_CERTIFICATES, passedBy } from '../courses'
import { pictureOf } from './faces'
import { engineersOf } from './shapes'

/** How far people are with the basic certificates. */

on(validList, ({ user }) =>
  passedBy(user.id).map((certificateName) => ({
    id: `${user.id} ${certificateName}`,
    certificateName,
    validTime: '',
  })),
)

on(getTeamLearnPage, ({ data, user, role }) => {
  if (role.roleDistribute !== '0') refuse('仅服务委托方管理员可以查看团队学习档案')
  const text = String(data.keyword ?? '').trim()
  // Temporary people are dropped and names matched before paging, so `total` counts all matches
  // and not just the page.
  const found = engineersOf(user.supplierId).filter(
    ({ name, isTemporary }) => isTemporary !== '1' && name.includes(text),
  )
  const { list, total } = page(found, data)
  return {
    total,
    list: list.map((one) => {
      // One count fills three fields; with 5 basic certificates and 3 passed, `waitNum` is 2.
      const passNum = passedBy(one.id).length
      return {
        engineerId: one.id,
        name: one.name,
        avatar: pictureOf(one),
        courseNum: passNum,
        finishNum: passNum,
        passNum,
        waitNum: BASIC_CERTIFICATES.length - passNum,
      }
    }),
  }
})
