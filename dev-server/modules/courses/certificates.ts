import {
  adminCertAll,
  adminCertPage,
  certificateDetail,
  certificatePage,
  countNotPassBasicCert,
  detailWithCourse,
  engineerCertInfo,
  minePageAdminCertList,
  minePageCertList,
  selectList,
  selectSave,
  validList,
  getCertDomainList,
} from '../../../src/api/courses'
import {
  CERTIFICATE,
  LEARN,
  type CertificateItem,
  type HeldCertificate,
} from '../../../src/api/records/learning'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { collection } from '../../store'
import { isAdministrator, users, type User } from '../../who'
import { tellOf } from '../notices/messages'
import { engineersOf, personFor } from '../people'
import { endsSoon, examState, holdsUntil, triesOf, tries, type Tried } from './exams'
import { certificates, DOMAINS, releaseAt, releaseOfExam, type Release } from './model'
import { courseShown, learnStateOf } from './progress'

/** Certificates are derived from the exams that were passed; there are no records of their own. */

/** The attempt that has earned the certificate; the newest one if it was renewed. */
const gotBy = (userId: string, release: Release): Tried | undefined =>
  triesOf(userId, release.exam!.id).find(({ passed }) => passed)

const day = (time: number) => (time ? date(time, 'yyyy-MM-dd') : '')

function heldShown(release: Release, got: Tried): HeldCertificate {
  const until = holdsUntil(release, got)
  return {
    certificateId: got.id,
    certificateName: release.name,
    engineerId: got.userId,
    certificateCode: `LT-${release.id.slice(-4)}-${got.userId}`,
    engineerName: users.get(got.userId)?.name ?? '',
    getTime: day(got.time),
    validTime: day(until),
    state: until && until < now() ? CERTIFICATE.over : CERTIFICATE.held,
  }
}

/** All certificates that the user has earned, also expired ones. */
const heldBy = (userId: string): HeldCertificate[] =>
  certificates().flatMap((release) => {
    const got = gotBy(userId, release)
    return got ? heldShown(release, got) : []
  })

/** The mandatory certificates that the user doesn't have, or must renew now. */
export const openBasics = (userId: string): Release[] =>
  certificates().filter((one) => {
    const got = gotBy(userId, one)
    return one.certificate!.basic && (!got || endsSoon(one, got))
  })

/** The certificates whose holders were reminded that they will expire, by the attempt that has earned them. */
const reminded = collection<{ id: string }>('certificateReminders')
function remind(userId: string): void {
  for (const release of certificates()) {
    const got = gotBy(userId, release)
    if (!got || !endsSoon(release, got) || holdsUntil(release, got) < now() || reminded.get(got.id)) continue
    reminded.add({ id: got.id })
    const until = date(holdsUntil(release, got), 'M月d日')
    const words = `“${release.name}”将于${until}到期，请在此之前重新通过考试。`
    tellOf(userId, 'exam', got.examId, '证书即将到期', words)
  }
}

/** `holders`: the people among whom the certificate's holders are counted. */
function certificateShown(release: Release, userId?: string, holders?: User[]): CertificateItem {
  const { id, name, cover, certificate, courses } = release
  const got = userId ? gotBy(userId, release) : undefined
  const held = got && heldShown(release, got)
  const among = holders && new Set(holders.map((one) => one.id))
  const have = tries.filter(
    (one) => one.passed && one.examId === release.exam!.id && (!among || among.has(one.userId)),
  )
  return {
    id,
    certificateName: name,
    certDomainId: certificate!.domainId,
    certificateImg: cover,
    isBasic: certificate!.basic ? '1' : '0',
    state:
      held?.state ??
      (learnStateOf(release, userId) === LEARN.toBegin ? CERTIFICATE.toBegin : CERTIFICATE.begun),
    validTime: held?.validTime ?? '',
    courseReleaseId: id,
    courseNum: courses.length,
    holderNum: new Set(have.map((one) => one.userId)).size,
    engineerCertId: got?.id ?? '',
  }
}

on(countNotPassBasicCert, ({ user }) => {
  remind(user.id)
  return openBasics(user.id).length
})

on(getCertDomainList, () => DOMAINS, { visitors: true })

on(
  certificatePage,
  ({ data, user }) => {
    const found = certificates().filter(
      ({ certificate }) => !data.certDomainId || certificate!.domainId === data.certDomainId,
    )
    const { list, total } = page(found, data)
    return { list: list.map((one) => certificateShown(one, user?.id)), total }
  },
  { visitors: true },
)

const detail = ({ data, user }: { data: { id: string }; user?: User }) => {
  const release = releaseAt(data.id)
  if (!release.certificate) refuse('该认证不存在或已下架')
  return {
    ...certificateShown(release, user?.id),
    introduction: release.introduction,
    validMonths: release.certificate.months,
    courseList: release.courses.map((one) => courseShown(one, user?.id)),
    exam: examState(release, user?.id),
  }
}
on(certificateDetail, detail, { visitors: true })
on(detailWithCourse, detail, { visitors: true })

// ---- The user's own certificates ----

const aims = collection<{ id: string; certificateIds: string[] }>('certificateAims')
const aimsOf = (userId: string) => aims.get(userId)?.certificateIds ?? []

on(selectList, ({ user }) =>
  certificates().map(({ id, name, certificate }) => ({
    id,
    certificateName: name,
    certDomainName: DOMAINS.find((one) => one.certDomainId === certificate!.domainId)!.certDomainName,
    isSelect: aimsOf(user.id).includes(id) ? '1' : '0',
  })),
)
on(selectSave, ({ data, user }) => void aims.add({ id: user.id, certificateIds: data.certificateIds }))

/** The certificates that the user has, is learning for or has chosen as a goal, and the mandatory ones. */
on(minePageCertList, ({ user }) =>
  certificates()
    .map((one) => certificateShown(one, user.id))
    .filter(
      ({ id, state, isBasic }) =>
        state !== CERTIFICATE.toBegin || isBasic === '1' || aimsOf(user.id).includes(id),
    ),
)

// ---- The certificates of a provider's engineers ----

/**
 * The engineers of an administrator. Regional administrators see their certificates, too, but not their identity
 * papers.
 */
const engineersFor = (user: User) => (isAdministrator(user) ? engineersOf(user.supplierId) : [])

/** The certificates of the provider's engineers, with the number of holders. */
on(minePageAdminCertList, ({ user }) => {
  const engineers = engineersFor(user)
  return certificates().map((one) => certificateShown(one, user.id, engineers))
})
const heldByEngineers = (user: User) => engineersFor(user).flatMap((one) => heldBy(one.id))

on(adminCertAll, ({ user }) => heldByEngineers(user))
on(adminCertPage, ({ data, user }) => {
  const word = data.keyword.trim()
  return page(
    heldByEngineers(user).filter((one) => `${one.engineerName} ${one.certificateName}`.includes(word)),
    data,
  )
})
on(engineerCertInfo, ({ data, user }) => {
  const got = tries.get(data.certificateId)
  if (!got?.passed) refuse('该证书不存在')
  if (!engineersFor(user).some(({ id }) => id === got.userId)) personFor(user, got.userId)
  return heldShown(releaseOfExam(got.examId), got)
})

on(validList, ({ user }) =>
  heldBy(user.id)
    .filter(({ state }) => state === CERTIFICATE.held)
    .map(({ certificateId: id, certificateName, validTime }) => ({ id, certificateName, validTime })),
)
