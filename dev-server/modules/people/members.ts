/** An administrator's actions for the people of his provider: members, applications, and new photos. */
import { UserRole } from '../../../src/lib/roles'
import {
  engineerCheck,
  getApproveNum,
  getEngineerList,
  getPersonRecentPhotos,
  getRecentApprovalDetail,
  getRole,
  personRecenPhotoApproval,
} from '../../../src/api/people'
import { DECIDE, REVIEW, type Decision } from '../../../src/api/records/member'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { web } from '../../web'
import { kindsOf, users, who, type Role, type User } from '../../who'
import { ROLES } from '../accounts/roles'
import { downloadAddress, madeOnce, storedFiles } from '../files'
import { approve, sendBack } from './application'
import { departmentFor, jobsFor, leader } from './departments'
import { judgePhoto, pictureOf, recentPhotos } from './faces'
import { dismiss } from './leaving'
import { detailOf, details, type Detail } from './record'

/**
 * Builds a filter for names. A missing or blank word becomes empty text, which any name includes,
 * so nobody is filtered out.
 */
const named = (word: unknown) => {
  const text = String(word ?? '').trim()
  return ({ name }: { name: string }) => name.includes(text)
}

/** The roles of people who work for a provider. */
const INSIDE: string[] = [
  UserRole.SERVICE_PROVIDER_ADMIN,
  UserRole.SERVICE_ENGINEER,
  UserRole.SERVICE_PROVIDER_REGION_ADMIN,
  UserRole.ONSITE_ENGINEER,
  ROLES.finance.roleDistribute,
]

/**
 * `dismiss` empties `supplierId` and sets `left`, which moves a person from the second case to the
 * first. Without a recorded `reason` he vanishes from the list altogether.
 */
const membersOf = (supplierId: string) =>
  users.filter(
    (one) =>
      !one.closed &&
      // People who have left are listed with the reason that they were given.
      (one.left === supplierId
        ? !!detailOf(one.id).reason
        : one.supplierId === supplierId &&
          one.isTemporary !== '1' &&
          kindsOf(one).some((kind) => INSIDE.includes(kind))),
  )

/** Entries that wait for a decision come first, then the newest. */
const inTurn = <T>(all: T[], waits: (one: T) => boolean, timeOf: (one: T) => number): T[] =>
  all.sort((a, b) => Number(waits(b)) - Number(waits(a)) || timeOf(b) - timeOf(a))

const isNew = ({ auditingStatus }: Detail) => auditingStatus === REVIEW.waiting
/**
 * Decided applications stay listed while `appliedTo` names the provider. A waiting one from Monday
 * comes before a decided one from Friday, since the time only breaks ties. `inTurn` sorts the
 * array it is given in place, so pass it a filtered list.
 */
const applicationsTo = (supplierId: string): Detail[] =>
  inTurn(
    details.filter(({ appliedTo, applyTime }) => appliedTo === supplierId && !!applyTime),
    isNew,
    ({ applyTime }) => applyTime,
  )

const isOpen = ({ facialState }: { facialState: number }) => facialState === 40
/**
 * Belonging is read from the user's present provider, not from the photo, so the photos of
 * somebody dismissed leave this list.
 */
const photosOf = (supplierId: string) =>
  inTurn(
    recentPhotos.filter(({ userId }) => users.get(userId)?.supplierId === supplierId),
    isOpen,
    ({ time }) => time,
  )

on(getEngineerList, ({ data, user, role }) => {
  const supplierId = leader(user, role)
  const fits = named(data.personName)
  // Only flag 1 asks for members; any other value lists applications.
  if (Number(data.flag) === 1) {
    const { list, total } = page(membersOf(supplierId).filter(fits), data)
    return {
      total,
      list: list.map((one) => ({
        id: one.id,
        userAccount: one.userAccount,
        personPhoto: pictureOf(one),
        name: one.name,
        phone: one.phone,
        personStatus: one.left ? 20 : 10,
        role: one.roleList[0] && !one.left ? { name: one.roleList[0].roleName } : null,
      })),
    }
  }
  // The user behind each record must exist, since the name is read from him without a check. The
  // same holds for photos.
  const found = applicationsTo(supplierId).filter(({ userId }) => fits(users.get(userId)!))
  const { list, total } = page(found, data)
  return {
    total,
    list: list.map(({ userId, applyTime, auditingStatus }) => {
      // This `id` is the user's, because `engineerCheck` looks the person up by it.
      const { id, userAccount, name } = users.get(userId)!
      return { id, userAccount, name, creationTime: applyTime, auditingStatus }
    }),
  }
})

/** The number of entries that wait for the administrator's decision. */
const waitingAt = (supplierId: string, { id }: User) =>
  applicationsTo(supplierId).filter(isNew).length +
  photosOf(supplierId).filter((photo) => isOpen(photo) && photo.userId !== id).length

// His own open photo isn't counted, as he can't judge it: 2 waiting applications and 3 open
// photos, one of them his, make 4.
on(getApproveNum, ({ user, role }) => waitingAt(leader(user, role), user))

// ---- Applications ----

/** The roles for a new member; the second one is the default. */
const OFFERED: Role[] = [ROLES.admin, ROLES.engineer, ROLES.regional, ROLES.finance, ROLES.resident]
/** Roles that only the maker himself assigns. */
const ELSEWHERE: string[] = [UserRole.ONSITE_ENGINEER, UserRole.PENDING_SERVICE_ENGINEER]

// The result of `leader` is dropped; it is called so that others are refused before they see the
// roles.
on(getRole, ({ user, role }) => {
  leader(user, role)
  return OFFERED.map(({ roleId: id, roleName: roleCnName, roleDistribute }) => ({
    id,
    roleCnName,
    roleDistribute,
  }))
})

function rolesFor({ roleId = '', authorizationCertificate }: Decision): Role[] {
  // Several roles come separated by commas; empty parts are dropped, so 'a,,b' means two ids.
  const ids = roleId.split(',').filter(Boolean)
  const chosen = OFFERED.filter((one) => ids.includes(one.roleId))
  // Fewer roles than ids means that an id is unknown or given twice: 'x,x' makes 2 ids but 1 role,
  // and is refused.
  if (!ids.length || chosen.length < ids.length) refuse('请选择维途角色')
  // Being in `OFFERED` isn't enough; a role with one of these kinds is still turned down here.
  if (chosen.some(({ roleDistribute }) => ELSEWHERE.includes(roleDistribute))) refuse('请重新选择其他工程师')
  // `includes` compares objects, which works because `OFFERED` holds `ROLES.admin` itself and no
  // copy.
  if (chosen.includes(ROLES.admin) && !storedFiles.get(authorizationCertificate))
    refuse('服务委托方管理员需上传授权书')
  return chosen
}

/** Another administrator may have decided already. */
function checkWaits({ auditingStatus, decided }: Detail): void {
  if (auditingStatus === REVIEW.waiting) return
  // Stays undefined when no decision is recorded, and the refusal then uses the general wording.
  const by = decided && `${users.get(decided.by)?.name ?? ''}在${date(decided.time, 'M月d日 hh:mm')}`
  refuse(by ? `该申请已由${by}处理` : '该申请不在待审核状态')
}

on(engineerCheck, ({ data, user, role }) => {
  const supplierId = leader(user, role)
  const person = users.get(data.id)
  const detail = person && details.get(person.id)
  // Numbers and strings are both accepted, so 40 and '40' mean the same action.
  const action = String(data.engineerApplyAction)
  // Only the provider to whom somebody has applied can decide on the application. His present provider can also dismiss
  // him.
  const isOwn = action === String(DECIDE.void) && person?.supplierId === supplierId
  // An unknown person and somebody who applied elsewhere get the same answer, which doesn't reveal
  // that he exists.
  if (!person || !detail || (!isOwn && detail.appliedTo !== supplierId)) refuse('申请不存在')
  const reason = data.reason?.trim() ?? ''
  if (action === String(DECIDE.approve)) {
    checkWaits(detail)
    // Roles, department and jobs are all worked out before `approve` changes anything. If one of
    // them is refused, the application is still waiting and can be decided again.
    const roles = rolesFor(data)
    const place = {
      deptId: departmentFor(supplierId, data.deptId),
      jobs: jobsFor(supplierId, data.jobIdList ?? []),
      letter: data.authorizationCertificate ?? '',
    }
    approve(person, roles)
    Object.assign(detail, place)
  } else if (!reason) refuse('输入原因不能为空')
  else if (action === DECIDE.giveBack) {
    checkWaits(detail)
    sendBack(person, reason)
  } else if (action === String(DECIDE.void)) endWith(person, user, reason)
  else refuse('不支持的审核操作')
  // Reached only when no branch has refused. It overwrites the previous decision, so after a
  // dismissal it names whoever dismissed the person and not whoever approved him.
  detail.decided = { by: user.id, time: now() }
})

/** Dismisses a member, or refuses an applicant. */
function endWith(person: User, by: User, reason: string): void {
  const detail = detailOf(person.id)
  if (person.id === by.id) refuse('不能作废本人')
  if (detail.auditingStatus === REVIEW.waiting) refuse('该申请待审核，请先审核')
  if (detail.auditingStatus === REVIEW.void) refuse('该申请已作废')
  // Must be read before the next line sets the status to void, or it would be false for everybody
  // and nobody would be dismissed.
  const worked = detail.auditingStatus === REVIEW.approved && person.supplierId === by.supplierId
  Object.assign(detail, { reason, auditingStatus: REVIEW.void })
  delete person.code
  const next = '已派给您的工单请继续完成；您可以申请加入其他服务商。'
  // Somebody who doesn't work for this provider only has his record marked void; his present
  // provider and roles stay untouched.
  if (worked) dismiss(person, by, `${by.supplierName}：${reason}。${next}`)
}

// ---- New photos ----

on(getPersonRecentPhotos, ({ data, user, role }) => {
  const fits = named(data.personName)
  const found = photosOf(leader(user, role)).filter(({ userId }) => fits(users.get(userId)!))
  const { list, total } = page(found, data)
  return {
    total,
    list: list.map(({ id, userId, time, facialState }) => {
      return { id, userName: users.get(userId)!.name, updateTime: time, facialState }
    }),
  }
})

on(getRecentApprovalDetail, ({ data, user, role }) => {
  // Searches only this provider's photos, so an id from another provider is refused like an
  // unknown one.
  const photo = photosOf(leader(user, role)).find(({ id }) => id === data.id) ?? refuse('近照不存在')
  const { name, userAccount } = users.get(photo.userId)!
  return {
    userName: name,
    userAccount,
    userImage: photo.attachCode,
    card: detailOf(photo.userId).cardPhoto,
    facialState: photo.facialState,
  }
})

on(personRecenPhotoApproval, ({ data, user, role }) => {
  // An unknown account gives no person, matches no photo and ends in the refusal below.
  const person = who(data.userAccount)
  const all = photosOf(leader(user, role)).filter(({ userId }) => userId === person?.id)
  // Prefers the open photo. If all are judged, the newest goes on to `judgePhoto`, whose refusal
  // says that it has been judged and not that it is missing.
  const photo = all.find(isOpen) ?? all[0] ?? refuse('近照不存在')
  // Nobody can accept his own photo, since his face is later compared with it.
  if (photo.userId === user.id) refuse('不能审核本人的近照，请由其他管理员审核')
  // Any status other than 1 refuses the photo, including a missing one.
  judgePhoto(photo, Number(data.status) === 1)
})

/** The template of the authorisation letter, which a provider fills in and signs. */
web.get('/wx/static/documents/Authorization.docx', (context) => {
  const text = [
    '澜图科技股份有限公司：',
    '兹授权以下人员作为我单位在维途的管理员，办理派工、人员、结算等事宜。',
    '被授权人|',
    '手机号|',
    '授权单位（盖章）|',
    '日期|',
  ]
  // The path of the template stays fixed, while the address behind it is worked out at each
  // request.
  const code = madeOnce('授权书.docx', { word: [{ title: '授权书', text }] })
  return context.redirect(downloadAddress(code))
})
