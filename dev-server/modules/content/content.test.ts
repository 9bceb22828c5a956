/*
 * Plays the app's requests against the development server as three different users, and checks
 * rules that span several modules: circle membership, review results, and posts that are taken
 * down. The requests go through the callers made by `as`, while `posts` and `messages` are read
 * directly to find records. The server is set up once for all tests, so what one test changes,
 * such as a joined circle, remains for the next.
 */
import { beforeAll, expect, it } from 'vitest'
import { intoCircle } from '../../../src/api/community'
import {
  addComment,
  collect,
  commentList,
  favorite,
  getInformation,
  getMyCollection,
  getMyRelease,
  getWikiAuditResult,
  wikiUpOrOut,
} from '../../../src/api/content'
import type { ContentDetail } from '../../../src/api/records/content'
import { as } from '../../call'
import { playServer, turn } from '../../testing'
import { messages } from '../notices/messages'
import { posts } from './posts'

beforeAll(() => playServer())

const engineer = as('13900000001')
const newcomer = as('13900000006')
const admin = as('13900000000')
const read = async (reader: typeof engineer, informationNo: string) =>
  (await reader(getInformation, { informationNo, domainName: '', app: true })) as ContentDetail
const mark = (informationNo: string) => ({ informationNo, createUser: '' })

it('has what the app needs to begin with', () => {
  expect(posts.size).toBeGreaterThanOrEqual(300)
  for (const kind of ['0', '1', '2', '5']) {
    // More than two different states means at least three for each kind, so the app's lists have
    // something to show in each case.
    const state = posts.filter((one) => one.kind === kind).map((one) => one.state)
    expect(new Set(state).size).toBeGreaterThan(2)
  }
})

it('opens what belongs to a circle for its members only', async () => {
  // The seed of circles leaves the newcomer out, so any post in a circle is closed to him at
  // first.
  const post = posts.find((one) => one.kind === '0' && !!one.circleNo && one.state === 'published')!
  const closed = await read(newcomer, post.id)
  // The title stays visible to outsiders; only the content is withheld.
  expect(closed).toMatchObject({ readable: false, content: '', acticleTitle: post.title })
  await expect(newcomer(favorite, mark(post.id))).rejects.toThrow('圈子')
  const comment = { informationNo: post.id, replyContent: '好', problemCode: '[]' }
  await expect(newcomer(addComment, comment)).rejects.toThrow('圈子')

  // The same comment that was refused above must now be accepted, so membership alone makes the
  // difference.
  await newcomer(intoCircle, { circleNo: post.circleNo })
  expect(await read(newcomer, post.id)).toMatchObject({ readable: true, content: post.text })
  const { replyId } = await newcomer(addComment, comment)
  await newcomer(addComment, { ...comment, replyContent: '补充', replyId })
  const { list } = await newcomer(commentList, { informationNo: post.id, pageNum: 1, pageSize: 10 })
  // The newest comment comes first. The answer must appear inside its thread, and the array must
  // match in length, so exactly one answer is expected.
  expect(list[0]).toMatchObject({ replyContent: '好', replyList: [{ replyContent: '补充' }] })
})

it('tells the author why his post was refused, by a message that leads to the result', async () => {
  const post = posts.find((one) => one.title === '卡住的翼闸是怎样修好的')!
  await turn('step', { step: 'judgePost', record: post.id, passed: false, reason: '图片模糊' })
  const { extCode } = messages.find(({ title }) => title === '您的发布未通过审核')!
  // `extCode` is a query string. Its parameters are passed on as they are, which proves that the
  // message leads to the right result.
  const { informationNo, searchType } = Object.fromEntries(new URLSearchParams(extCode))
  const asked = { informationNo: informationNo!, searchType: searchType!, replyId: 0 }
  expect(await engineer(getWikiAuditResult, asked)).toMatchObject({
    acticleState: '4',
    auditReason: '图片模糊',
  })
})

it('keeps a like and a favourite once, and tells whoever kept it that it was taken down', async () => {
  const post = posts.find((one) => one.title === '屋面走线的三种固定办法')!
  await admin(intoCircle, { circleNo: post.circleNo })
  // Each request is sent twice, but both totals must be 1. This also needs a post that nobody else
  // has liked or collected.
  for (let i = 0; i < 2; i++) {
    await admin(favorite, mark(post.id))
    await admin(collect, mark(post.id))
  }
  expect(await read(admin, post.id)).toMatchObject({ zanNumber: 1, collectNumber: 1, isZan: '1' })

  const move = { informationNo: post.id, type: 0 } as const
  // The admin can read the post but is not its author, so he must not be able to take it down.
  await expect(admin(wikiUpOrOut, move)).rejects.toThrow()
  await engineer(wikiUpOrOut, move)
  await expect(engineer(wikiUpOrOut, move)).rejects.toThrow('下架')
  await expect(read(admin, post.id)).rejects.toThrow('该内容已下架')
  const asked = { pageNum: 1, pageSize: 20, keyword: '', searchType: '0' }
  // A post that was taken down can no longer be opened, but stays among the favourites with state
  // "3", so its reader learns what happened to it.
  expect((await admin(getMyCollection, asked)).list[0]).toMatchObject({ acticleState: '3' })
  const own = await engineer(getMyRelease, { ...asked, keyword: '固定办法' })
  expect(own.list).toMatchObject([{ acticleState: '3' }])
})
