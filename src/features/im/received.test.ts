/*
 * Checks which mark `mentionIn` gives for the account im01, depending on the people mentioned,
 * their order and the sender.
 */
import { expect, test } from 'vitest'
import type { Message } from '@/api/records/im'
import { AT_ALL_ACCOUNT } from '@/lib/im/message'
import { mentionIn } from './received'

const all = { name: AT_ALL_ACCOUNT, accountId: AT_ALL_ACCOUNT }
const me = { name: '陆远航', accountId: 'im01' }

// The last matching entry decides, so the first two rows, with the same people in opposite order,
// expect different marks.
test.each([
  [[me, all], false, '[@所有人]'],
  [[all, me], false, '[有人@我]'],
  [[{ name: '沈慕白', accountId: 'im00' }], false, ''],
  [[all], true, ''],
  [[], false, ''],
])('a message to %j, own: %s, marks its conversation "%s"', (AitPersonnel, isSelf, mark) => {
  const serverExtension = JSON.stringify({ AitPersonnel })
  expect(mentionIn({ isSelf, serverExtension } as Message, 'im01')).toBe(mark)
})
