/*
 * Checks the age around a birthday and the tip for each stage of a profile.
 */
import { expect, it } from 'vitest'
import { ageOf, pointsLeft } from './rules'

it.each([
  ['1990-03-15', '37岁'],
  ['1990-03-16', '36岁'],
  ['1990-4-1', '36岁'],
  ['', ''],
])('the age of %s', (birthday, age) => {
  // Month 2 is March, so today is 15 March 2027: a birthday today gives 37, one tomorrow 36.
  expect(ageOf(birthday, new Date(2027, 2, 15))).toBe(age)
})

const known = { avatar: 'a', nickName: '甲', name: '乙', sex: '0', birthday: '1990-03-15' }

it.each([
  [{ ...known, nickName: '', company: '丙' }, /^完善全部身份信息送500积分/],
  [known, /^继续完善公司信息或者技能证书/],
  [{ ...known, company: '丙' }, /^$/],
  [{ ...known, certificateVOList: [{} as never] }, /^$/],
])('the points that a profile can still earn (%#)', (person, tip) => {
  expect(pointsLeft(person)).toMatch(tip)
})
