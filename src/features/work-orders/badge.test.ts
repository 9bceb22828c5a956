/*
 * Checks which title `badgeOf` puts on the badge for different tags of an order.
 */
import { expect, it } from 'vitest'
import { badgeOf } from './badge'

const tag = (itemName: string, customValue: string, ...values: string[]) => ({
  itemName,
  customValue,
  items: values.map((value) => ({ value })),
})

// The last two rows differ only in the value 其他身份: without it the identity stays empty, with it
// `customValue` is taken.
it.each([
  ['without tags', undefined, ''],
  ['for another wish', [tag('保险类型', '物业工程师', '其他身份')], ''],
  ['without the other title', [tag('身份信息要求', '物业工程师', '认证工程师')], ''],
  ['with it', [tag('身份信息要求', '物业工程师', '认证工程师', '其他身份')], '物业工程师'],
])('gives the bearer the title that the customer wants: %s', (_what, tags, identity) => {
  expect(badgeOf({ projectName: '鹿城体育中心', tags })).toMatchObject({
    projectName: '鹿城体育中心',
    identity,
  })
})
