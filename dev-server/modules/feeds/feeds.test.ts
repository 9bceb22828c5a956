/*
 * Checks the feeds through two callers, an engineer and a newcomer, on one server started before
 * the tests. Counts are compared with the stored posts or an earlier answer, not with fixed
 * numbers, so the seeded content may grow. No test undoes what it changed.
 */
import { beforeAll, expect, it } from 'vitest'
import { intoCircle, updateHobbies } from '../../../src/api/community'
import {
  focusSalon,
  getBoutiqueWikiPage,
  getPersonalCenter,
  getSalonById,
  getWikiCommentPage,
} from '../../../src/api/feeds'
import { addComment } from '../../../src/api/content'
import { as } from '../../call'
import { playServer } from '../../testing'
import { who } from '../../who'
import { posts } from '../content'

beforeAll(() => playServer())

const engineer = as('13900000001')
const newcomer = as('13900000006')
const first = { pageNum: 1, pageSize: 20 }

it('shows first what somebody likes, on all pages once', async () => {
  await newcomer(updateHobbies, { categoryIds: ['7', 'unknown'] })
  const liked = posts.filter((one) => one.categoryId === '7' && one.state === 'published').length
  // One page for up to 1000 posts, as the comparison with the total needs the whole list.
  const { list, total } = await newcomer(getBoutiqueWikiPage, { pageNum: 1, pageSize: 1000 })
  expect(list.slice(0, liked).every((one) => one.firstCategoryId === '7')).toBe(true)
  // A set drops repeated numbers, so the sizes agree only if no post comes twice or is left out.
  expect(new Set(list.map((one) => one.informationNo)).size).toBe(total)
})

it('keeps what is said within a circle from who is no member', async () => {
  const { circleNo, id: informationNo } = posts.find(
    (one) => !!one.circleNo && one.kind === '0' && one.state === 'published',
  )!
  await engineer(intoCircle, { circleNo })
  await engineer(addComment, { informationNo, replyContent: '只说给圈内', problemCode: '[]' })
  const asked = { ...first, id: who('13900000001')!.id }
  const words = async () =>
    (await newcomer(getWikiCommentPage, asked)).list.map(({ replyContent }) => replyContent)
  const count = async () => (await newcomer(getPersonalCenter, asked)).counts.reply!
  // Asked before the newcomer joins, since joining is the one change between the two answers.
  expect(await words()).not.toContain('只说给圈内')
  const before = await count()
  await newcomer(intoCircle, { circleNo })
  expect(await words()).toContain('只说给圈内')
  expect(await count()).toBeGreaterThan(before)
})

it('counts a guest of a salon once, and none when it is over', async () => {
  const salonId = 'SL101'
  await newcomer(focusSalon, { salonId, type: '0' })
  const { focusNum } = await newcomer(getSalonById, { salonId })
  // Two sign-ups must add one guest. The call with type 0 above gives a known start, as the seed
  // may have made the newcomer a guest.
  for (let i = 0; i < 2; i++) await newcomer(focusSalon, { salonId, type: '1' })
  expect(await newcomer(getSalonById, { salonId })).toMatchObject({ focusNum: focusNum + 1, isFocus: '1' })
  await expect(newcomer(focusSalon, { salonId: 'SL102', type: '1' })).rejects.toThrow('已结束')
})
