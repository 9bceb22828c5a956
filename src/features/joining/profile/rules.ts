import type { Person } from '@/api/records/account'
import { now } from '@/lib/time'

/** The age in years, including a birthday today; "" without a birth date. */
export function ageOf(birthday = '', today = new Date(now())): string {
  const [year, month, day] = birthday.split(/\D/).map(Number)
  if (!year || !month || !day) return ''
  const isToCome = today.getMonth() + 1 < month || (today.getMonth() + 1 === month && today.getDate() < day)
  return `${today.getFullYear() - year - (isToCome ? 1 : 0)}岁`
}

/** The points that the user can still earn with his profile; "" if it is complete. */
export function pointsLeft(person: Partial<Person>): string {
  const { avatar, nickName, name, sex, birthday, company, certificateVOList } = person
  if (![avatar, nickName, name, sex, birthday].every(Boolean))
    return '完善全部身份信息送500积分（头像、昵称、姓名、性别、生日），完善公司信息或者技能证书额外享300积分'
  return company || certificateVOList?.length ? '' : '继续完善公司信息或者技能证书，额外享300积分'
}
