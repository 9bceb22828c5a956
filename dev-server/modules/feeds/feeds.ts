/*
 * Answers the app's requests for lists of posts and for the pages of authors. A list of posts
 * starts from what the reader may see, is narrowed or ordered as a whole, and only then cut into
 * pages and turned into rows for that reader. The author pages find the author first, then gather
 * posts, comments and courses from other modules' collections. The handlers here keep no state of
 * their own.
 */
import type { Endpoint } from '../../../src/api/endpoint'
import {
  addChannelRecord,
  getAppChannelList,
  getAppVideoList,
  getBoutiqueWikiPage,
  getBrowseConfigList,
  getBrowsingRecord,
  getCircleDetail,
  getPersonalCenter,
  getPersonalCenterAll,
  getWikiCommentPage,
  getWikiRecommend,
  getWikiRecommendCircle,
  pushViewCount,
  saveCircleView,
  saveWikiAppPageTime,
} from '../../../src/api/feeds'
import type { Channel } from '../../../src/api/records/community'
import { date } from '../../../src/lib/date'
import { on, page, refuse } from '../../on'
import { users, type User } from '../../who'
import { comments, mayRead, posts, postsFor, rowOf } from '../content'
import { offered } from '../courses/model'
import { detailOf } from '../people'
import { asAuthor, byHobbies, fansOf, followedBy, isMember, pointsOf } from '../community'

/** Feeds and recommendations, and the pages of authors. */

type Post = ReturnType<typeof postsFor>[number]

/**
 * Cuts out the page before it builds rows, so the work per post is done only for the posts that
 * are sent. The total is the one that page has counted.
 */
const rows = (found: Post[], asked: object, user?: User) => {
  const { list, total } = page(found, asked)
  return { list: list.map((post) => rowOf(post, user)), total }
}

const CHANNELS: Channel[] = [
  { channelPage: 1, channelName: '推荐', putLocation: 'community' },
  { channelPage: 2, channelName: '视频', putLocation: 'film' },
  { channelPage: 3, channelName: '课程', putLocation: 'course' },
  { channelPage: 4, channelName: '圈子', putLocation: 'circle' },
]
/**
 * Handlers registered with this option may run without a user, so they must cope with undefined,
 * as in `user?.id` below.
 */
const visitors = { visitors: true } as const
on(getAppChannelList, () => CHANNELS, visitors)

// Hobbies order the whole list before rows takes a page. Ordering a single page instead would
// leave liked posts on later pages.
on(getBoutiqueWikiPage, ({ data, user }) => rows(byHobbies(user, postsFor(user)), data, user), visitors)
on(
  getAppVideoList,
  ({ data, user }) => rows(byHobbies(user, postsFor(user, { kind: '2' })), data, user),
  visitors,
)

/** The most popular posts that everybody may read. */
const liked = (user?: User) =>
  postsFor(user)
    .filter(({ circleNo }) => !circleNo)
    .slice(0, 60)
    .sort((a, b) => b.views - a.views)

// The first three by views among the at most 60 posts that liked considers. The next handler skips
// the same three.
on(
  getBrowseConfigList,
  ({ user }) =>
    liked(user)
      .slice(0, 3)
      .map((post) => {
        const { informationNo, informationType, acticleTitle: title, readdingNumberStr } = rowOf(post, user)
        return { informationNo, informationType, title, readdingNumberStr }
      }),
  visitors,
)
// The first three are removed before hobbies change the order; otherwise a post already shown by
// getBrowseConfigList could come back among these six.
on(
  getWikiRecommend,
  ({ user }) =>
    byHobbies(user, liked(user).slice(3))
      .slice(0, 6)
      .map((post) => rowOf(post, user)),
  visitors,
)

/** Posts from the user's circles, or from all circles if he has none. */
on(
  getWikiRecommendCircle,
  ({ data, user }) => {
    const all = postsFor(user).filter(({ circleNo }) => !!circleNo)
    // This is also empty for a member of circles that have no posts yet, so he gets the posts of
    // all circles too.
    const own = all.filter(({ circleNo }) => isMember(circleNo, user?.id))
    return rows(own.length ? own : all, data, user)
  },
  visitors,
)

on(
  getCircleDetail,
  ({ data, user }) => rows(postsFor(user, { circleNo: data.circleNo, kind: data.searchType }), data, user),
  visitors,
)

// ---- Authors ----

const authorAt = (id: string): User => users.get(id.replace(/^-/, '')) ?? refuse('用户不存在')

/** The author's answers and comments that the reader may see. */
const wordsOf = (author: User, reader?: User) =>
  comments
    .filter((one) => {
      // A comment whose post is gone is left out. The list of comments below relies on this when
      // it reads the post's title without a check.
      const post = posts.get(one.about)
      return one.userId === author.id && one.state === 'published' && !!post && mayRead(post, reader)
    })
    .sort((a, b) => b.time - a.time)

on(
  getPersonalCenter,
  ({ data, user }) => {
    const author = authorAt(data.id)
    // The keys are kinds of posts, besides "reply" for comments and 3 for the courses that name
    // this author.
    const counts: Record<string, number> = {
      reply: wordsOf(author, user).length,
      3: offered().filter(({ authors }) => authors.includes(author.id)).length,
    }
    // Posts of the kinds 0, 0 and 2 give 2 under "0" and 1 under "2". A kind without posts gets no
    // key.
    for (const { kind } of postsFor(user, { by: author.id })) counts[kind] = (counts[kind] ?? 0) + 1
    return {
      ...asAuthor(author, user),
      roleName: author.roleList[0]?.roleName ?? '澜图专家',
      personnelDescription: detailOf(author.id).personnelDescription ?? '',
      integral: pointsOf(author.id),
      fansNum: fansOf(author.id),
      focusNum: followedBy(author.id),
      counts,
    }
  },
  visitors,
)

/** The posts of one author, or of everybody. */
on(
  getPersonalCenterAll,
  ({ data, user }) => {
    const { searchType: kind, id, keyword, circleNo } = data
    // Without an id the lookup is skipped, since authorAt would refuse; `by` is then falsy and the
    // posts of all authors are meant.
    return rows(postsFor(user, { kind, keyword, circleNo, by: id && authorAt(id).id }), data, user)
  },
  visitors,
)

on(
  getWikiCommentPage,
  ({ data, user }) => {
    // The same words that getPersonalCenter counts as "reply", so both follow the same rules for
    // what this reader may see.
    const { list, total } = page(wordsOf(authorAt(data.id), user), data)
    return {
      total,
      list: list.map(({ id, text, time, about }) => {
        const { kind, title } = posts.get(about)!
        return {
          replyId: id,
          replyContent: text,
          replyTime: date(time),
          informationNo: about,
          informationType: kind,
          title,
        }
      }),
    }
  },
  visitors,
)

// ---- Statistics from the app, which are only stored ----

const reports: Endpoint[] = [
  addChannelRecord,
  saveWikiAppPageTime,
  getBrowsingRecord,
  saveCircleView,
  pushViewCount,
]
for (const report of reports) on(report, () => undefined, visitors)
