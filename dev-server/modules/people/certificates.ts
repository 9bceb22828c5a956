import { DAY } from '../../../src/lib/time'
import { REVIEW } from '../../../src/api/records/member'
import { deleteCertificate, getCerList, saveCertificate, updateCertificate } from '../../../src/api/people'
import { ocrCertificate } from '../../../src/api/files'
import type { Certificate, NewCertificate } from '../../../src/api/records/person'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, refuse, type Call } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection } from '../../store'
import { verdict } from '../../verdicts'
import { users } from '../../who'
import { storedFiles, downloadAddress } from '../files'
import { tellOf } from '../notices/messages'
import { SAMPLE } from './papers'
import { details } from './record'
import { protectUploads } from './safe'

const step = makerSteps('人员')

/** The certificate of a person. */
export interface Held {
  id: string
  userId: string
  /** The type of the certificate. */
  generalDefinitionId: string
  code: string
  /** "yyyy-MM-dd"; empty if it doesn't expire. */
  timeLimit: string
  certificatePhoto: string
  /** 30: entered by the person himself, who can change it. */
  certificateSource: number
  /** Entered by somebody who works already; the maker hasn't checked it yet. */
  waits?: boolean
  /** The maker has refused it. */
  refused?: boolean
}

export const certificates = collection<Held>('certificates')

export const TYPES = [
  { id: '6001', name: '低压电工作业证' },
  { id: '6002', name: '高处作业证' },
  { id: '6003', name: '焊接与热切割作业证' },
  { id: '6004', name: '高压电工作业证' },
  { id: '6005', name: '制冷与空调作业证' },
  { id: '6006', name: '登高架设作业证' },
  { id: '6007', name: '弱电工程师证' },
  { id: '6008', name: '消防设施操作员证' },
]

on(getCerList, () => TYPES)

const nameOf = (type: string) => TYPES.find(({ id }) => id === type)?.name ?? '其他证书'

const SOON = 30 * DAY

/**
 * Before the application is submitted, certificates are drafts; then they are reviewed together with it. If the person
 * is dismissed later, the results of the review are kept.
 */
function statusOf({ userId, timeLimit, waits, refused }: Held): number {
  const standing = details.get(userId)?.auditingStatus
  const hasLeft = standing === REVIEW.void && !!users.get(userId)?.left
  if (standing === REVIEW.waiting) return 5
  if (standing !== REVIEW.approved && !hasLeft) return 0
  if (refused) return 4
  if (waits) return 5
  if (!timeLimit) return 1
  if (timeLimit < date(now(), 'yyyy-MM-dd')) return 3
  return timeLimit < date(now() + SOON, 'yyyy-MM-dd') ? 2 : 1
}

export const certificatesOf = (userId: string) => certificates.filter((one) => one.userId === userId)

export function certificateShown(one: Held): Certificate {
  const name = nameOf(one.generalDefinitionId)
  const { id, generalDefinitionId, code, timeLimit, certificatePhoto: photo, certificateSource } = one
  return {
    id,
    generalDefinitionId,
    code,
    timeLimit,
    certificatePhoto: photo,
    certificateSource,
    name,
    certificateTypeName: name,
    status: statusOf(one),
    certificatePhotoUrl: photo
      ? [{ uid: photo, url: downloadAddress(photo), fileName: storedFiles.get(photo)?.name ?? `${name}.jpg` }]
      : [],
  }
}

/** The certificates that are relevant for orders, and whether each is still valid. */
export const certificationsOf = (userId: string) =>
  certificatesOf(userId)
    .filter(({ waits, refused }) => !waits && !refused)
    .map((one) => ({
      name: nameOf(one.generalDefinitionId),
      checkRes: [1, 2].includes(statusOf(one)),
    }))

/** Checks the fields of a certificate that a person has submitted. */
export function checked(given: NewCertificate | Certificate): Omit<Held, 'id' | 'userId'> {
  const { generalDefinitionId, certificatePhoto } = given
  const code = given.code.trim()
  const timeLimit = given.timeLimit ?? ''
  if (!TYPES.some(({ id }) => id === generalDefinitionId)) refuse('请选择证书类型')
  if (!code) refuse('请输入证书编号')
  if (timeLimit && !/^\d{4}-\d\d-\d\d$/.test(timeLimit)) refuse('证书有效期格式不正确')
  if (certificatePhoto && !storedFiles.get(certificatePhoto)) refuse('证书照片已失效，请重新上传')
  return { generalDefinitionId, certificatePhoto, code, timeLimit, certificateSource: 30 }
}

on(saveCertificate, ({ data, user }) => {
  const one = checked(data)
  if (one.certificatePhoto) protectUploads(user.id, one.certificatePhoto)
  certificates.add({ ...one, userId: user.id, waits: true } as Held)
})

/** Finds a certificate that the user has entered himself. */
function ownOf(userId: string, id: unknown): Held {
  const one = certificates.get(String(id))
  if (one?.userId !== userId) refuse('证书不存在或已删除')
  if (one.certificateSource !== 30) refuse('该证书由平台维护，不能修改')
  return one
}

on(updateCertificate, ({ data, user }) => {
  const [one, given] = [ownOf(user.id, data.id), checked(data)]
  const { certificatePhoto: photo } = given
  if (photo && photo !== one.certificatePhoto) protectUploads(user.id, photo)
  const isNew = (Object.keys(given) as (keyof typeof given)[]).some((field) => given[field] !== one[field])
  Object.assign(one, given, isNew && { waits: true, refused: false })
})
on(deleteCertificate, ({ data, user }) => certificates.remove(ownOf(user.id, data.certificateId).id))

step('reviewCertificate', {
  title: '审核工程师新添加的证书',
  records: () =>
    certificates
      .filter(({ waits }) => !!waits)
      .map(({ id, userId, generalDefinitionId: type }) => ({
        id,
        title: `${users.get(userId)?.name ?? ''} · ${nameOf(type)}`,
      })),
  ways: [
    { title: '通过', more: {} },
    { title: '退回：照片与证书类型不符', more: { reason: '照片与证书类型不符，请重新上传' } },
  ],
  run(id, { reason = '' }: { reason?: string }) {
    const one = certificates.get(id)!
    Object.assign(one, { waits: false, refused: !!reason })
    const title = `${nameOf(one.generalDefinitionId)}${reason ? '未通过审核' : '已通过审核'}`
    tellOf(one.userId, 'certificate', '', title, reason || '派工时会计入您的资质。')
  },
})

/**
 * Simulates text recognition for the photo of a certificate: it answers the data of the sample cards, or those of the
 * switch.
 */
on<unknown, object>(
  { method: 'POST', address: ocrCertificate.address, family: 'code' },
  ({ files }: Call<object>) => {
    if (!files[0]?.bytes.byteLength) refuse('没有收到文件')
    const read = verdict('ocr', 'all')
    if (read === 'fail') refuse('未识别到证书，请重新拍摄')
    if (read === 'none') return {}
    return {
      certificateCode: SAMPLE.code,
      ...(read === 'all' && { timeLimit: SAMPLE.until.replaceAll('-', '/') }),
    }
  },
)
