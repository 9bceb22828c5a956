import { districtsOf } from '@/api/person'
import type { Area, Certificate, NewCertificate } from '@/api/records/person'
import type { OwnFile } from '@/features/media'
import { now } from '@/lib/time'

/** The form of an application. */
export interface Form {
  name: string
  idCard: string
  /** The two sides of the identity card: `front` has the portrait, `back` the emblem. */
  front: OwnFile | null
  back: OwnFile | null
  /** The photo of his face. */
  photo: { code: string; url: string }
  /** -1: not chosen yet, 0: none, 1: some. */
  crimeStatus: number
  crimeRecord: string
  /** The invitation code of a provider. */
  invitation: string
  certificates: (NewCertificate | Certificate)[]
  areas: Area[]
}

/** The fields that this user has to fill in on this phone. */
export interface Asked {
  photo: boolean
  invitation: boolean
  areas: boolean
}

/** A missing or invalid field: its name in the form, a word for the user, and the full message. */
export interface Lack {
  field: keyof Form
  word: string
  toast: string
}

/**
 * The age from the birth date in an identity number; undefined if the number is invalid or the date is in the future.
 */
export function getAgeFromIdCard(idCard: string, today = new Date(now())): number | undefined {
  const digits =
    idCard.length === 18 ? idCard.slice(6, 14) : idCard.length === 15 ? `19${idCard.slice(6, 12)}` : ''
  const [year, month, day] = [digits.slice(0, 4), digits.slice(4, 6), digits.slice(6)].map(Number)
  if (!digits || !Number.isInteger(year! + month! + day!)) return undefined
  const born = new Date(year!, month! - 1, day)
  const months = (today.getFullYear() - born.getFullYear()) * 12 + today.getMonth() - born.getMonth()
  const age = Math.floor((months - (today.getDate() < born.getDate() ? 1 : 0)) / 12)
  return age >= 0 ? age : undefined
}

const [YOUNGEST, OLDEST] = [18, 59]

/** The missing and invalid fields, in the order of the form. */
export function lacksOf(form: Form, asked: Asked): Lack[] {
  const age = getAgeFromIdCard(form.idCard)
  const card = '请上传身份证照片'
  const tests: [lacks: boolean, field: keyof Form, word: string, toast: string][] = [
    [!form.name, 'name', '姓名', '请输入姓名'],
    [!form.idCard, 'idCard', '身份证号', '请输入身份证号'],
    [
      age !== undefined && (age < YOUNGEST || age > OLDEST),
      'idCard',
      '身份证号',
      '添加失败，您的信息不符合接单工程师要求。如有疑问，请联系客服',
    ],
    [!form.front, 'front', '身份证头像面', card],
    [!form.back, 'back', '身份证国徽面', card],
    [asked.photo && !form.photo.code, 'photo', '人员近照', '请上传人员近照'],
    [form.crimeStatus === -1, 'crimeStatus', '犯罪记录', '请选择犯罪记录'],
    [form.crimeStatus === 1 && !form.crimeRecord, 'crimeRecord', '犯罪记录说明', '请输入犯罪记录'],
    [asked.invitation && !form.invitation, 'invitation', '邀请码', '邀请码不能为空'],
    [asked.areas && !districtsOf(form.areas).length, 'areas', '服务区域', '请至少选择1个服务区域'],
  ]
  return tests.flatMap(([lacks, field, word, toast]) => (lacks ? { field, word, toast } : []))
}

/** Finds the field that an error message of the server is about, by a word in it. */
const ABOUT: [word: string, field: keyof Form][] = [
  ['邀请码', 'invitation'],
  ['身份证照片', 'front'],
  ['身份证号', 'idCard'],
  ['接单工程师要求', 'idCard'],
  ['证书', 'certificates'],
]
export const fieldOf = (refusal: string): keyof Form | undefined =>
  ABOUT.find(([word]) => refusal.includes(word))?.[1]

const STATUS = ['草稿', '有效', '临期', '过期', '无效', '待审核'] as const
/** The state of a certificate. One that the server doesn't have yet counts as invalid. */
export const statusOf = (certificate: Partial<Certificate>): string =>
  STATUS[certificate.status ?? 4] ?? '无效'

/** Taking the photo of a face needs at least iOS 15.1. */
export function canTakeFace(system: string, version: string): boolean {
  const [major = 0, minor] = version.split('.').map(Number)
  return system !== 'ios' || major > 15 || (major === 15 && (minor === undefined || minor >= 1))
}
