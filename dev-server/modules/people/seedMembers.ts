/*
 * Fills provider A with residents, former members and applicants in every review state, and adds a
 * few recent face photos for colleagues who already exist. Ids, birthdays, colours and dates are
 * computed from a person's position in his list, so new names belong at the end: an insertion
 * would shift everybody behind it. It builds on the persons seed, whose colleagues it looks up at
 * the end.
 */
import { REVIEW } from '../../../src/api/records/member'
import { DAY, HOUR } from '../../../src/lib/time'
import { now } from '../../clock'
import { seed } from '../../scenarios'
import { users, who, type Role, type User } from '../../who'
import { ROLES } from '../accounts/roles'
import { PROVIDERS } from '../accounts/seed'
import { madeFile } from '../files'
import { sheet } from '../files/drawings'
import { certificates, TYPES, type Held } from './certificates'
import { recentPhotos } from './faces'
import { idBack, idCardOf, idFront, certificateOf } from './papers'
import { detailOf, identify } from './record'

/**
 * Split at spaces, so a name with a middle dot stays whole. The 14 names get the ids 200401 to
 * 200414.
 */
const RESIDENTS =
  '方文博 乔雨桐 尹志刚 苗青云 祝晓东 席慕寒 柯振邦 郝思远 古力努尔·吐尔逊 阮清风 邱明辉 柏雪晴 车国强 尚晚晴'.split(
    ' ',
  )
const DEPARTED = '聂小刚 庞家豪 纪云帆 褚建平 鲍春雷 蒙格日图 冉启航 解小芳 翟永胜 舒畅 连城 安东尼'.split(
  ' ',
)

/**
 * The position also picks the certificate type, so TYPES needs at least as many entries as this
 * list.
 */
const APPLICANTS: [name: string, state: number, reason?: string][] = [
  ['谭志远', REVIEW.waiting],
  ['阿依努尔·麦麦提', REVIEW.waiting],
  ['陶然', REVIEW.approved],
  ['蒋一鸣', REVIEW.returned, '高处作业证照片不完整，请重新上传'],
  ['孙海洋', REVIEW.void, '本人放弃申请'],
]

/** Adds a person of provider A without a login. */
function person(id: number, name: string, role: Role, inside = true): User {
  // The six digits of the id complete the number: 200401 gives 13900200401. With `inside` false
  // the spread adds nothing and the empty supplier fields stay; it has to follow them in order to
  // replace them.
  const phone = `13900${id}`
  return users.add({
    id: String(id),
    name,
    phone,
    userAccount: phone,
    domainAccount: '',
    shortName: name,
    isTemporary: '0',
    isThird: '0',
    supplierId: '',
    supplierName: '',
    ...(inside && PROVIDERS.a),
    roleList: [role],
  })
}

/** A photo of a document. */
const page = (title: string, name: string) => {
  const text = [`姓名|${name}`, '单位|苏州澄远机电工程技术服务有限公司', '期限|三年', '以上内容仅为样例。']
  return madeFile(`${title}.jpg`, { svg: sheet({ title, text }) }, { guarded: true }).attachCode
}

/** Members and applicants of provider A, in every state. */
seed('members', ['persons', 'departments'], () => {
  const { supplierId } = PROVIDERS.a
  RESIDENTS.forEach((name, index) => {
    const { id } = person(200401 + index, name, ROLES.resident)
    detailOf(id).auditingStatus = REVIEW.approved
  })
  DEPARTED.forEach((name, index) => {
    const gone = person(200501 + index, name, ROLES.engineer, false)
    // `left` is what still ties them to the provider: its administrators see the name and, while
    // the state is void, the reason, but not the documents.
    gone.left = supplierId
    Object.assign(detailOf(gone.id), { auditingStatus: REVIEW.void, reason: '合同到期' })
  })

  APPLICANTS.forEach(([name, auditingStatus, reason = ''], index) => {
    // Only the approved applicant is already a member with the engineer's role. The others have no
    // supplier and are linked by appliedTo alone.
    const inside = auditingStatus === REVIEW.approved
    const { id } = person(200601 + index, name, inside ? ROLES.engineer : ROLES.pending, inside)
    // Gives 1988-05-01 for the first and 1996-05-05 for the fifth. The fixed zero before the day
    // suits at most nine applicants.
    const idCard = idCardOf(`${1988 + 2 * index}-05-0${index + 1}`)
    const kept = { owner: id, guarded: true }
    const paper = { ...kept, keeper: 'papers' }
    const face = { picture: { scene: 'portrait', hue: 60 + 70 * index, width: 600, height: 800 } } as const
    identify(id, idCard)
    // Applications get older down the list: the first is 7 hours old, the third 21 hours and 2
    // days. Just the first has a contract and a policy, and the skills shrink from three to one
    // before they start again.
    Object.assign(detailOf(id), {
      auditingStatus,
      reason,
      registerType: '2',
      appliedTo: supplierId,
      applyTime: now() - (index + 1) * 7 * HOUR - index * DAY,
      cardPhoto: [
        madeFile('身份证头像面.jpg', idFront({ name, idCard }), paper),
        madeFile('身份证国徽面.jpg', idBack(), paper),
      ]
        .map(({ attachCode }) => attachCode)
        .join(),
      personPhoto: madeFile('人员近照.jpg', face, kept).attachCode,
      crimeStatus: 0,
      areaIds: ['320506', '320508', '320509', '320205'],
      educationalBackground: '大专',
      ...(index === 0 && { workContract: page('劳动合同', name), policy: page('团体意外险保单', name) }),
      abilities: ['摄像机安装调试', '综合布线', '门禁与对讲'].slice(index % 3),
    })
    const { id: type, name: certificate } = TYPES[index]!
    // Expiry runs from 20 days for the first to 1220 for the fifth. Code and date go into the
    // picture as well as the record, so a reviewer sees the two agree.
    const [code, timeLimit] = [
      `T${idCard}`,
      new Date(now() + (20 + 300 * index) * DAY).toISOString().slice(0, 10),
    ]
    const picture = certificateOf(certificate, { name, code, until: timeLimit })
    certificates.add({
      userId: id,
      generalDefinitionId: type,
      certificatePhoto: madeFile(`${certificate}.jpg`, picture, paper).attachCode,
      code,
      timeLimit,
      certificateSource: 30,
    } as Held)
  })

  for (const [index, account] of ['200103', '200101', '200105'].entries()) {
    // Found by id, and only there once the persons seed has run.
    const { id: userId } = who(account)!
    const face = { picture: { scene: 'portrait', hue: 200 + 50 * index, width: 600, height: 800 } } as const
    const { attachCode } = madeFile('人员近照.jpg', face, { owner: userId, guarded: true })
    const time = now() - (index + 2) * 5 * HOUR
    const detail = detailOf(userId)
    // Fills in a front side where no card photo exists, so a stored one is kept. The number is the
    // one that the persons seed gave them, which keeps picture and record alike.
    detail.cardPhoto ||= madeFile(
      '身份证头像面.jpg',
      idFront({ name: who(userId)!.name, idCard: detail.idCard }),
      { owner: userId, guarded: true, keeper: 'papers' },
    ).attachCode
    // The photo goes into recentPhotos but not into personPhoto, so it doesn't count as the
    // accepted face photo.
    recentPhotos.add({ id: `recent-${index + 1}`, userId, attachCode, time, facialState: 40 })
  }
})
