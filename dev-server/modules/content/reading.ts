import { CONTENT } from '../../../src/api/records/content'
import {
  getBrowsingHistory,
  clickOrDown,
  getPageList,
  queryByPackNo,
  appVideoPage,
  cancelCollect,
  cancelFavorite,
  clickWikiDataNew,
  clickWikiPush,
  collect,
  favorite,
  getInformation,
  searchCategoryList,
  searchList,
} from '../../../src/api/content'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { who, type User } from '../../who'
import { ready, storedFiles } from '../files'
import { CATEGORIES } from './categories'
import { complaintFor } from './complaints'
import { detailOf, isBy, mayRead, posts, postsFor, rowOf, type Post } from './posts'

/** Tells the app that a retry won't help. */
const GONE = '410'

/** Finds a post. If it isn't published, everybody but its author gets the same message as for a deleted one. */
function postFor(number: string, user?: User): Post {
  const post = posts.get(number) ?? refuse('该内容已删除', GONE)
  if (post.state === 'published' || isBy(post, user)) return post
  return refuse(post.state === 'down' ? '该内容已下架' : '该内容暂未发布', GONE)
}

const rows = <T>(
  found: Post[],
  asked: object,
  user: User | undefined,
  shown: (post: Post, user?: User) => T,
) => {
  const { list, total } = page(found, asked)
  return { list: list.map((post) => shown(post, user)), total }
}

on(
  getInformation,
  ({ data, user }) =>
    (user && complaintFor(user, data.informationNo)) || detailOf(postFor(data.informationNo, user), user),
  { visitors: true },
)

on(
  queryByPackNo,
  async ({ data, user }) => {
    const post = postFor(data.packageNo, user)
    const file = storedFiles.get(post.file) ?? refuse('该资料已删除', GONE)
    // The file is created first, since its size is part of the answer.
    await ready(file)
    return detailOf(post, user)
  },
  { visitors: true },
)

on(
  getPageList,
  ({ data, user }) => {
    const by = who(data.userAccount)
    const own = !!by && by.id === user?.id
    return rows(
      postsFor(user, { kind: CONTENT.dataPackage, keyword: data.title, own, by: by?.id }),
      data,
      user,
      rowOf,
    )
  },
  { visitors: true },
)

on(
  searchList,
  ({ data, user }) =>
    rows(
      postsFor(user, {
        keyword: data.keyword,
        kind: data.informationType,
        categoryId: data.firstCategoryId,
      }),
      data,
      user,
      rowOf,
    ),
  { visitors: true },
)

/** The chosen film, followed by others that the user may watch. */
on(
  appVideoPage,
  ({ data, user }) => {
    const others = postsFor(user, { kind: CONTENT.film }).filter(
      (post) => post.id !== data.informationNo && mayRead(post, user),
    )
    const first = data.informationNo ? [postFor(data.informationNo, user)] : []
    return rows([...first.filter(({ kind }) => kind === CONTENT.film), ...others], data, user, detailOf)
  },
  { visitors: true },
)

on(searchCategoryList, () => CATEGORIES, { visitors: true })

// ---- What is counted ----

const viewed = (number: string) => {
  const post = posts.get(number)
  if (post) post.views++
}
on(clickWikiDataNew, ({ data }) => viewed(data.informationNo), { visitors: true })
on(getBrowsingHistory, () => undefined, { visitors: true })
/** Opening a post from a notice is counted like any other visit; this only reports that the notice was used. */
on(clickWikiPush, () => undefined, { visitors: true })
on(
  clickOrDown,
  ({ data }) => {
    if (data.operateType === '1') return viewed(data.packageNo)
    const post = posts.get(data.packageNo)
    if (post) post.downloads++
  },
  { visitors: true },
)

/** Checks that the user may read the post that he likes or saves. Each counts only once. */
const toMark = (number: string, user: User): Post => {
  const post = postFor(number, user)
  return mayRead(post, user) ? post : refuse('请先加入圈子')
}

on(favorite, ({ data, user }) => {
  const post = toMark(data.informationNo, user)
  if (!post.likes.includes(user.id)) post.likes = [...post.likes, user.id]
})
on(cancelFavorite, ({ data, user }) => {
  const post = posts.get(data.informationNo)
  if (post) post.likes = post.likes.filter((id) => id !== user.id)
})
on(collect, ({ data, user }) => {
  const post = toMark(data.informationNo, user)
  if (!post.kept.some(({ userId }) => userId === user.id))
    post.kept = [...post.kept, { userId: user.id, time: now() }]
})
on(cancelCollect, ({ data, user }) => {
  const post = posts.get(data.informationNo)
  if (post) post.kept = post.kept.filter(({ userId }) => userId !== user.id)
})
