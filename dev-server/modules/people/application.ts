/** Applications to become an engineer, and their review. */
import { JOINING } from '../../../src/api/records/account'
import { REVIEW } from '../../../src/api/records/member'
import type { PersonDetail } from '../../../src/api/records/person'
import {
  checkEngineerStatus,
  isIndividualSupplier,
  perfectInformation,
  personDetail,
  recruitmentClick,
} from '../../../src/api/people'
import { idCard as isIdCard } from '../../../src/lib/checks'
import { isForPc } from '../../../src/lib/roles'
import { now } from '../../clock'
import { on, refuse, type Call } from '../../on'
import { panel } from '../../page'
import { makerSteps } from '../../scenarios'
import { newId } from '../../store'
import { hasNewRoles, kindsOf, users, who, type Role, type User } from '../../who'
import { ROLES } from '../accounts/roles'
import { downloadAddress } from '../files'
import { tell, tellOf } from '../notices/messages'
import { mustSign, needntSign, signingAddress } from '../money/agreement'
import { districts, treeOf } from './areas'
import { certificates, certificatesOf, certificateShown, checked, type Held } from './certificates'
import {
  administratorsOf,
  ageAt,
  birthdayIn,
  detailOf,
  details,
  identify,
  formerly,
  personFor,
  providerOf,
  providers,
  remembers,
  type Detail,
  type Provider,
} from './record'
import { protectUploads } from './safe'
import { escaped } from '../../html'

const step = makerSteps('人员')

/** The number for an application as 途匠, an engineer who works alone. */
const ARTISAN = '1'

// ---- State of the application ----

const STATUS = {
  [REVIEW.void]: [JOINING.incomplete, '您还未完善工程师信息，完善并通过审核后即可接单'],
  [REVIEW.returned]: [JOINING.returned, '您的工程师申请被退回'],
  [REVIEW.waiting]: [JOINING.inReview, '您的工程师申请正在审核中，请耐心等待'],
  [REVIEW.approved]: [JOINING.approved, '您的工程师申请已通过'],
} as const

// Three checks run in a fixed order: changed roles, then a missing signature, then the plain
// status. The first two replace the text of a status that the table would describe too broadly, so
// they must come before the lookup.
on(checkEngineerStatus, ({ data, user, session }) => {
  const asked = personFor(user, data.userAccount)
  const { auditingStatus, reason, applyTime } = detailOf(asked.id)
  const approved = auditingStatus === REVIEW.approved && applyTime
  // Applies only when the user asks about himself. It comes before the table because an approval
  // gives a person new roles while his present login keeps the old ones. With an approved
  // application he reads the approval text, otherwise that his roles have changed.
  if (asked.id === user.id && hasNewRoles(user, session))
    return { key: JOINING.newRole, text: approved ? STATUS[REVIEW.approved][1] : '您的角色已变更' }
  // The status "waiting" covers applicants who still have to sign as well as those under review.
  // Both get the same key; only the text tells this one that a signature is due.
  if (auditingStatus === REVIEW.waiting && mustSign(asked.id))
    return { key: JOINING.inReview, text: '您的资料已提交，请完成服务协议签署，签署后进入审核' }
  const [key, text] = STATUS[auditingStatus]
  // The reason is added only to a returned application: "您的工程师申请被退回" with the reason "照片反光"
  // becomes "您的工程师申请被退回：照片反光".
  return { key, text: auditingStatus === REVIEW.returned && reason ? `${text}：${reason}` : text }
})

// An unknown provider counts as not individual, so the answer is false instead of a refusal.
on(isIndividualSupplier, ({ data }) => providers.get(data.supplierId)?.individual ?? false)

on(recruitmentClick, () => true, { visitors: true })

// ---- Submitted data ----

const isArtisan = ({ registerType }: Detail, person: User) =>
  registerType === ARTISAN || kindsOf(person).includes(ROLES.artisan.roleDistribute)

/** The provider with this invitation code. Engineers who work alone can't invite others. */
const inviting = (code = ''): Provider | undefined =>
  providers.find((one) => !one.individual && !!code && one.invitation === code.trim().toUpperCase())

/** `invitation`: a code that the user has just typed. */
async function shown(
  person: User,
  call: Pick<Call, 'user' | 'origin'>,
  invitation?: string,
): Promise<PersonDetail> {
  // Decides whether the caller gets the record from a time that has ended instead of the present
  // one. In that case the certificates are left out and the reason of the ending is added as
  // "ended".
  const isPast = remembers(call.user, person)
  const detail = isPast ? formerly(person) : detailOf(person.id)
  // One sign of an earlier application is enough for the name to be shown: a past record, a time
  // of application, an ID number or an approval.
  const isKnown = isPast || !!detail.applyTime || !!detail.idCard || detail.auditingStatus === REVIEW.approved
  const [role] = person.roleList
  // Without a typed code, the provider is the one the person belongs to, or else the one whose
  // code is stored with him. A typed code replaces both, even if it matches nothing; the
  // provider's name is then empty. The id and the code in the answer still come from the person's
  // own provider.
  const provider =
    invitation === undefined
      ? (providers.get(providerOf(person)) ?? inviting(person.code))
      : inviting(invitation)
  const { idCard, cardPhoto, personPhoto, crimeStatus, crimeRecord, auditingStatus } = detail
  return {
    id: person.id,
    userAccount: person.userAccount,
    phone: person.phone,
    // New users have their phone number as a name, which the form doesn't show.
    name: isKnown ? person.name : '',
    supplierId: providerOf(person),
    supplierName: provider?.supplierName ?? '',
    idCard,
    cardPhoto,
    cardPhotoUrl: cardPhoto ? cardPhoto.split(',').map((code) => ({ url: downloadAddress(code) })) : [],
    personPhoto,
    crimeStatus,
    crimeRecord,
    roleId: role?.roleId ?? '',
    roleName: isArtisan(detail, person) ? ROLES.artisan.roleName : (role?.roleName ?? ''),
    showServiceArea: true,
    certificateVOList: isPast ? [] : certificatesOf(person.id).map(certificateShown),
    areaInfoVOList: await treeOf(detail.areaIds),
    code: providers.get(providerOf(person))?.invitation ?? '',
    url: person.id === call.user.id && mustSign(person.id) ? signingAddress(call) : '',
    educationalBackground: detail.educationalBackground ?? '',
    educatBackPhoto: detail.educatBackPhoto ?? '',
    auditingStatus,
    capacityItem: detail.abilities?.length ? '1' : '',
    capacityItemList: (detail.abilities ?? []).map((name) => ({ name })),
    policyUrl: filesOf(detail.policy),
    workContractUrl: filesOf(detail.workContract),
    ...(isPast && { ended: detail.reason }),
  }
}

/**
 * Codes are stored as one text with commas. Empty parts are dropped, so "a,,b" gives two links and
 * a missing value gives none.
 */
const filesOf = (codes = '') =>
  codes
    .split(',')
    .filter(Boolean)
    .map((code) => ({ url: downloadAddress(code) }))

// A person whom the user remembers is shown directly; for everybody else personFor picks the
// person. The code is passed on as it came, because shown treats a missing code differently from
// an empty one.
on(personDetail, (call) => {
  const { user, data } = call
  const person = who(data.userAccount)
  return shown(
    person && remembers(user, person) ? person : personFor(user, data.userAccount),
    call,
    data.code,
  )
})

// ---- Submitting ----

/**
 * An engineer who works alone is a provider of his own. This record is created with his application, and he belongs to
 * it after the approval.
 */
function aloneAs(name: string, { appliedTo }: Detail): Provider {
  // The name is built from the one just submitted: 张三 becomes 张三（个体）.
  const supplierName = `${name}（个体）`
  const before = providers.get(appliedTo)
  // An applicant who submits again keeps his provider record and its id, and only its name follows
  // the new data. Without this, each correction would leave another record behind.
  if (before?.individual) return Object.assign(before, { supplierName })
  return providers.add({ supplierId: newId(), supplierName, individual: true, invitation: '' })
}

/**
 * Both limits are inclusive: ages 18 and 59 are accepted, 17 and 60 are refused.
 */
const ADULT = 18
const OLDEST = 59

// The fields are checked first, and the application, the user and the certificates are changed
// only after that, so an application refused for a wrong field leaves the earlier one as it was.
on(perfectInformation, async (call) => {
  const { data, user } = call
  // An unknown account gives undefined here and is refused in the same way as somebody else's.
  if (who(data.userAccount)?.id !== user.id) refuse('只能提交本人的资料')
  const detail = detailOf(user.id)
  // The review starts only after he has signed the agreement, so until then he can change the application.
  if (detail.auditingStatus === REVIEW.waiting && !mustSign(user.id))
    refuse('您的申请正在审核中，请勿重复提交')
  if (detail.auditingStatus === REVIEW.approved) refuse('您的申请已通过，请重新登录')

  // Normalized before the checks, since an ID number can end in the letter X: a typed "x" is
  // accepted and stored as "X".
  const [name, idCard] = [data.name.trim(), data.idCard.trim().toUpperCase()]
  const papers = data.cardPhoto.split(',')
  if (!name) refuse('请输入姓名')
  // Numbers of 15 digits, the older form of the ID number, are accepted by their length alone;
  // others must pass isIdCard.
  if (!isIdCard(idCard) && !/^\d{15}$/.test(idCard)) refuse('请输入正确的身份证号')
  // The age comes from the birthday within the ID number, so this step needs a number whose form
  // has been checked.
  const age = ageAt(birthdayIn(idCard))
  if (age < ADULT || age > OLDEST) refuse('您的信息不符合接单工程师要求。如有疑问，请联系客服')
  // Exactly two codes are needed: "a,b" passes, while "a", "a," and "a,b,c" are refused.
  if (papers.length !== 2 || papers.includes('')) refuse('请上传身份证照片')
  if (![0, 1].includes(data.crimeStatus)) refuse('请选择犯罪记录')
  if (data.crimeStatus === 1 && !data.crimeRecord.trim()) refuse('请输入犯罪记录')

  // An engineer who works alone needs no invitation.
  const alone = data.registerType ? data.registerType === ARTISAN : isArtisan(detail, user)
  // Stays undefined for an empty or unknown code. Only those who work alone get past the next
  // check without a provider, and the later uses of "provider!" rely on that.
  const provider = inviting(data.code)
  if (!alone && !provider) refuse('邀请码不正确，请向服务商核对后重新输入')

  const areaIds = await districts(data.areaIdList)
  // Certificates that he had before are sent with their id, and don't change.
  const mine = certificatesOf(user.id)
  // Runs parallel to the submitted list, with an empty text for new certificates, because the
  // filter below finds each id by its index. An id that isn't among the user's own certificates
  // counts as new, and its entry is checked and added under a new record.
  const ids = data.certificateAddPOList.map((one) => ('id' in one ? String(one.id) : ''))
  const added = data.certificateAddPOList
    .filter((_, index) => !mine.some(({ id }) => id === ids[index]))
    .map(checked)
  // A certificate without a photo contributes an empty list, which flatMap drops.
  protectUploads(user.id, ...papers, ...added.flatMap(({ certificatePhoto: photo }) => photo || []))

  // Somebody who applied alone before and now joins a provider no longer needs the agreement, nor
  // the provider record made for him. This must happen before the assignment below, while
  // appliedTo still holds the old id.
  if (!alone) {
    needntSign(user.id)
    if (providers.get(detail.appliedTo)?.individual) providers.remove(detail.appliedTo)
  }
  identify(user.id, idCard)
  // The new values are computed before any is assigned, so aloneAs and the comparison of the
  // photos still see the old application. An unchanged photo keeps its approval, a new one loses
  // it. A contract or policy that isn't sent stays as it was.
  Object.assign(detail, {
    auditingStatus: REVIEW.waiting,
    reason: '',
    registerType: alone ? ARTISAN : '2',
    appliedTo: (alone ? aloneAs(name, detail) : provider!).supplierId,
    applyTime: now(),
    cardPhoto: data.cardPhoto,
    ...(data.personPhoto !== detail.personPhoto && { personPhoto: data.personPhoto, photoApproved: false }),
    crimeStatus: data.crimeStatus,
    crimeRecord: data.crimeStatus === 1 ? data.crimeRecord.trim() : '',
    areaIds,
    ...(data.workContract && { workContract: data.workContract }),
    ...(data.policy && { policy: data.policy }),
  } satisfies Partial<Detail>)
  Object.assign(user, { name, shortName: name })
  // The submitted list is complete: a certificate he had before that is missing from it is
  // deleted. "mine" was read before the new ones are added, so these can't be affected.
  for (const { id } of mine) if (!ids.includes(id)) certificates.remove(id)
  for (const one of added) certificates.add({ ...one, userId: user.id } as Held)

  // Who works alone goes on to the signature, and no administrator is told. The others get null
  // after their provider's administrators have been notified.
  if (alone) return { url: signingAddress(call, true) }
  tell(
    administratorsOf(provider!.supplierId).map(({ id }) => id),
    {
      title: '新的工程师申请',
      content: `${name}申请成为贵单位的工程师，请审核`,
      push: { noticeType: 1, userAccount: user.userAccount, personStatus: '40' },
    },
  )
  return null
})

// ---- Result of the review ----

/**
 * Accepts an applicant. By default his role depends on the kind of application; the administrator can choose others.
 * The present login keeps its old roles.
 */
export function approve(person: User, roles?: Role[]): void {
  const detail = detailOf(person.id)
  // Prevents a second decision: once approved or returned, an application must be submitted again
  // before it can be decided.
  if (detail.auditingStatus !== REVIEW.waiting) refuse('该申请不在待审核状态')
  const alone = isArtisan(detail, person)
  const { supplierId, supplierName } = providers.get(detail.appliedTo)!
  // The photo is approved together with the application, but only if there is one.
  Object.assign(detail, { auditingStatus: REVIEW.approved, reason: '', photoApproved: !!detail.personPhoto })
  // An empty list of roles counts as no choice, so the person never ends up without a role here.
  const roleList = roles?.length ? roles : [alone ? ROLES.artisan : ROLES.engineer]
  Object.assign(person, { supplierId, supplierName, isThird: '0', isTemporary: '0', roleList })
  delete person.left
  // The invitation is used up; a later application needs a new one.
  delete person.code
  // One role for the app is enough for the usual text; the hint to use the PC appears only if all
  // roles belong there.
  const onPc = roleList.every(({ roleName }) => isForPc(roleName))
  const next = onPc ? '您的角色是服务商财务，请登录维途PC端操作。' : '请重新登录，开始接单。'
  tellApplicant(person, '您的工程师申请已通过', next)
}

const tellApplicant = ({ id }: User, title: string, content: string) =>
  tellOf(id, 'application', '', title, content)

/** Returns an application for corrections. */
export function sendBack(person: User, reason: string): void {
  const detail = detailOf(person.id)
  if (detail.auditingStatus !== REVIEW.waiting) refuse('该申请不在待审核状态')
  // Only the status and the reason change. The other data stays, so the applicant can correct it
  // instead of starting again.
  Object.assign(detail, { auditingStatus: REVIEW.returned, reason })
  tellApplicant(person, '您的工程师申请被退回', reason)
}

step('reviewApplication', {
  title: '审核工程师申请（途匠先签署协议）',
  // Unsigned applications are left out, since their review hasn't begun and the applicant can
  // still change them.
  records: () =>
    details
      .filter(({ auditingStatus, userId }) => auditingStatus === REVIEW.waiting && !mustSign(userId))
      .map((detail) => {
        const person = users.get(detail.userId)!
        const as = isArtisan(detail, person)
          ? '途匠'
          : (providers.get(providerOf(person))?.supplierName ?? '')
        return { id: detail.userId, title: `${person.name} ${person.phone} · ${as}` }
      }),
  ways: [
    { title: '通过', more: {} },
    { title: '退回：照片反光', more: { reason: '身份证头像面照片反光，请重新拍摄' } },
  ],
  // The reason alone decides: with one the application is returned, without one it is approved
  // with the default role.
  run(id, { reason }: { reason?: string }) {
    const person = users.get(id)!
    if (reason) sendBack(person, reason)
    else approve(person)
  },
})

// Providers without a code get no entry. The name is escaped because it is placed in markup.
panel(
  '服务商邀请码',
  () =>
    `<ul>${providers
      .filter(({ invitation }) => !!invitation)
      .map(
        ({ supplierName, invitation }) =>
          `<li><span>${escaped(supplierName)}</span><code>${invitation}</code></li>`,
      )
      .join('')}</ul>`,
  '工程师申请加入服务商时填写。',
)
