/*
 * Seeds the providers and then the people around them, with their id numbers, documents and
 * certificates. Ages and expiry dates count from the server's clock, so the same people stay too
 * young, too old or expired whenever the data are made. The persons seed first adds people without
 * a login, then gives the known accounts their papers, and finally derives everybody's review
 * state from his role. That order matters, because the last step looks at the photos that the
 * papers brought.
 */
import { UserRole } from '../../../src/lib/roles'
import { DAY } from '../../../src/lib/time'
import { REVIEW } from '../../../src/api/records/member'
import { seed } from '../../scenarios'
import { kindsOf, users, who, type User } from '../../who'
import { ROLES } from '../accounts/roles'
import { PROVIDERS } from '../accounts/seed'
import { madeFile } from '../files'
import { now } from '../../clock'
import { certificates, TYPES, type Held } from './certificates'
import { CHECKED } from './faces'
import { certificateOf, idBack, idCardOf, idFront } from './papers'
import { detailOf, identify, providers } from './record'

// The invitation code is what a newcomer types to apply to a provider. Those who work alone have
// an empty one, as they take nobody on.
seed('providers', [], () => {
  const { a, artisan, centre } = PROVIDERS
  providers.add({ ...a, individual: false, invitation: 'CY8351' })
  providers.add({ ...artisan, individual: true, invitation: '' })
  providers.add({ ...centre, individual: false, invitation: 'YQ2026' })
})

/** Temporary engineers of provider A without a login: some are too young, too old, or have no documents. */
const TEMPORARY: [id: string, name: string, yearsOld: number | null][] = [
  ['200001', '周小雨', 17],
  ['200002', '郑守业', 60],
  ['200003', '高文涛', null],
  ['200004', '司徒建国', 46],
]

/** Engineers of provider A without a login: two have the same name; their documents are valid, expired or missing. */
const COLLEAGUES: [id: string, name: string, papers: [type: number, days: number][]][] = [
  [
    '200101',
    '王磊',
    [
      [0, 300],
      [1, 620],
    ],
  ],
  ['200102', '王磊', []],
  ['200103', '慕容雪松', [[6, 210]]],
  [
    '200104',
    '钱立群',
    [
      [0, -12],
      [1, -400],
    ],
  ],
  [
    '200105',
    '斯琴高娃·巴特尔',
    [
      [0, 90],
      [7, -3],
    ],
  ],
  ['200106', '郭振宇', [[0, 410]]],
  ['200107', '林晓峰', [[1, 150]]],
  ['200108', '巴图尔', [[0, 45]]],
  ['200109', '徐静怡', [[6, 320]]],
  ['200110', '何俊杰', []],
  ['200111', '欧阳明哲', [[0, 700]]],
  ['200112', '秦朗', [[5, 260]]],
]
/** Another engineer who works alone, and sometimes takes an order first. */
const RIVAL = { id: '200201', name: '周牧野', phone: '13900002201' }

/**
 * The keys are the last two digits of the accounts 139000000xx, and CERTIFICATES uses the same
 * keys. A person listed here needs an existing account, or papersOf fails.
 */
const YEARS_OLD: Record<string, number> = {
  '01': 31,
  '11': 28,
  '12': 39,
  '09': 24,
  '05': 35,
  '04': 29,
  '06': 33,
}

/**
 * A birthday on 1 January has passed on any day of the year, so the age is exactly yearsOld: 17 in
 * 2026 gives 2009-01-01.
 */
const birthdayOf = (yearsOld: number) => `${new Date(now()).getFullYear() - yearsOld}-01-01`
/**
 * Negative days give a date in the past, and so an expired certificate.
 */
const inDays = (days: number) => new Date(now() + days * DAY).toISOString().slice(0, 10)

/** 吴中区, 相城区 and 姑苏区 in 苏州. */
const AREAS = ['320506', '320507', '320508']

/**
 * Each pair holds an index into TYPES and the days until expiry. The order of TYPES therefore
 * decides which certificate somebody has.
 */
const CERTIFICATES: Record<string, [type: number, days: number][]> = {
  '01': [
    [0, 900],
    [1, 20],
  ],
  '11': [[0, 400]],
  '12': [
    [0, 700],
    [2, -40],
  ],
  '04': [[1, 600]],
  '05': [
    [0, 500],
    [5, 800],
  ],
  '06': [[0, 640]],
}

/** The documents that somebody has submitted with his application. */
function papersOf(person: User, digits: string): void {
  const idCard = idCardOf(birthdayOf(YEARS_OLD[digits]!))
  // The papers get the keeper "papers" on top of this, which lets the provider's administrators
  // open them. The name has to match the rule registered in safe.ts. The face photo goes without
  // that keeper.
  const kept = { owner: person.id, guarded: true }
  const papers = [
    madeFile('身份证头像面.jpg', idFront({ name: person.name, idCard }), { ...kept, keeper: 'papers' }),
    madeFile('身份证国徽面.jpg', idBack(), { ...kept, keeper: 'papers' }),
  ]
  // The factor spreads neighbouring accounts around the colour circle: 11 gives 157 and 12 gives
  // 204.
  const hue = (Number(digits) * 47) % 360
  const face = { picture: { scene: 'portrait', hue, width: 600, height: 800 } } as const
  // This one account has no face photo, so that the way to a first photo can be played.
  const hasPhoto = digits !== '11'
  identify(person.id, idCard)
  // The front side comes first in cardPhoto; join() puts a comma between the codes, as the field
  // demands.
  Object.assign(detailOf(person.id), {
    cardPhoto: papers.map(({ attachCode }) => attachCode).join(),
    personPhoto: hasPhoto ? madeFile('人员近照.jpg', face, kept).attachCode : '',
    crimeStatus: 0,
    areaIds: AREAS,
    applyTime: now() - 90 * DAY,
  })
  for (const [index, days] of CERTIFICATES[digits] ?? []) {
    const { id: generalDefinitionId, name } = TYPES[index]!
    // The code is built from the id number alone, so all certificates of one person carry the same
    // code here.
    const [code, timeLimit] = [`T${idCard}`, inDays(days)]
    const picture = certificateOf(name, { name: person.name, code, until: timeLimit })
    const { attachCode } = madeFile(`${name}.jpg`, picture, { ...kept, keeper: 'papers' })
    certificates.add({
      userId: person.id,
      generalDefinitionId,
      certificatePhoto: attachCode,
      code,
      timeLimit,
      certificateSource: 30,
    } as Held)
  }
}

seed('persons', ['people', 'files', 'providers'], () => {
  const { supplierId, supplierName } = PROVIDERS.a
  for (const [id, name, yearsOld] of TEMPORARY) {
    // 200001 becomes 13900002001. The colleagues below get 139000021xx, so the two groups can't
    // collide.
    const phone = `1390000${id.slice(0, 2)}${id.slice(-2)}`
    users.add({
      id,
      name,
      phone,
      supplierId,
      supplierName,
      userAccount: phone,
      domainAccount: '',
      shortName: name,
      isTemporary: '1',
      isThird: '0',
      roleList: [ROLES.temporary],
    })
    // Without an age no id number is stored, and ageOf then answers 0 instead of a real age.
    if (yearsOld !== null) identify(id, idCardOf(birthdayOf(yearsOld)))
  }

  const known = { shortName: '', domainAccount: '', isTemporary: '0', isThird: '0' }
  for (const [id, name, papers] of COLLEAGUES) {
    const phone = `139000021${id.slice(-2)}`
    users.add({
      ...known,
      id,
      name,
      phone,
      supplierId,
      supplierName,
      userAccount: phone,
      roleList: [ROLES.engineer],
    })
    // The last digit of the id sets the age, so 200104 is 34. The id number depends on the
    // birthday alone: 200101 and 200111 are both 31 and share one. It can't serve as a key.
    identify(id, idCardOf(birthdayOf(30 + Number(id.slice(-1)))))
    for (const [type, days] of papers)
      certificates.add({
        userId: id,
        generalDefinitionId: TYPES[type]!.id,
        certificatePhoto: '',
        code: `T${id}${type}`,
        timeLimit: inDays(days),
        certificateSource: 30,
      } as Held)
  }
  // The account and the provider share these fields, which ties the two together. Both have to be
  // added.
  const own = { supplierId: '80010009', supplierName: `${RIVAL.name}（个体）` }
  users.add({ ...known, ...RIVAL, ...own, userAccount: RIVAL.phone, roleList: [ROLES.artisan] })
  providers.add({ ...own, individual: true, invitation: '' })

  // Object.keys puts "11" and "12" first, since they look like array indexes; keys with a leading
  // zero follow in the order written.
  for (const digits of Object.keys(YEARS_OLD)) papersOf(who(`139000000${digits}`)!, digits)
  for (const user of users.all()) {
    const [kind] = kindsOf(user)
    if (!kind || kind === UserRole.NON_ORDER_ENGINEER) continue
    const detail = detailOf(user.id)
    // Pending engineers wait for the review, and everybody else with a role that takes orders is
    // approved. Users without a kind and those who take no orders are skipped.
    detail.auditingStatus = kind === UserRole.PENDING_SERVICE_ENGINEER ? REVIEW.waiting : REVIEW.approved
    detail.photoApproved = !!detail.personPhoto && kindsOf(user).some((one) => CHECKED.includes(one))
  }
  // These two come after the loop, which would otherwise set its own state over the returned one.
  // Applicants are found through appliedTo, so their provider's administrators can see them.
  Object.assign(detailOf(who('13900000004')!.id), { registerType: '2', appliedTo: PROVIDERS.a.supplierId })
  Object.assign(detailOf(who('13900000006')!.id), {
    auditingStatus: REVIEW.returned,
    reason: '身份证头像面照片反光，请重新拍摄',
    registerType: '2',
    appliedTo: PROVIDERS.a.supplierId,
  })
})
