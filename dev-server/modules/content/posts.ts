import {
  CONTENT,
  type ContentKind,
  ASKED,
  POSTED,
  type Author,
  type ContentDetail,
  type ContentFile,
  type ContentItem,
} from '../../../src/api/records/content'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { concerned, leadsTo } from '../../news'
import { collection, newId } from '../../store'
import { users, type User } from '../../who'
import { asAuthor, circles, isMember } from '../community'
import { storedFiles } from '../files'
import { answersOf, commentsBelow, contentFile } from './comments'
import { escaped } from '../../html'

/** "new": a data package that isn't submitted yet. */
export type State = keyof typeof POSTED

/** An article, a question, a film or a data package. */
export interface Post {
  id: string
  kind: Exclude<ContentKind, typeof CONTENT.course>
  title: string
  /** HTML for articles and descriptions of data packages, otherwise plain text. */
  text: string
  pictures: ContentFile[]
  /** The film's URL; its cover and its length in seconds follow. */
  film?: string
  cover?: ContentFile
  duration?: number
  /** The code of a data package's file. */
  file?: string
  categoryId: string
  /** The circle to which the post belongs; empty if everybody can read it. */
  circleNo: string
  /** The ids of the authors, first of the one who has posted it. */
  authors: string[]
  state: State
  /** Why the review has refused it. */
  refusal?: string
  time: number
  views: number
  downloads: number
  likes: string[]
  kept: { userId: string; time: number }[]
}
export const posts = collection<Post>('posts')
leadsTo.push((text) => [posts.get(text)?.id])
concerned.push((key) => posts.get(key)?.authors ?? [])

export const stateOfArticle = (state: State) => POSTED[state]
const QUESTION = { ...ASKED, new: ASKED.review, down: ASKED.failed }
export const stateOfQuestion = (state: State) => QUESTION[state]

type Written = Pick<Post, 'kind' | 'title' | 'text' | 'categoryId' | 'circleNo'> & Partial<Post>

export const addPost = (author: User, written: Written): Post =>
  posts.add({
    id: `ZS${newId().slice(-10)}`,
    pictures: [],
    authors: [author.id],
    state: 'review',
    time: now(),
    views: 0,
    downloads: 0,
    likes: [],
    kept: [],
    ...written,
  })

export const isBy = (post: Post, user?: User): boolean => !!user && post.authors.includes(user.id)
const keptBy = (post: Post, user?: User) => post.kept.find(({ userId }) => userId === user?.id)

/** Posts of a circle are only for its members, unpublished ones only for their authors. */
export const mayRead = (post: Post, user?: User): boolean =>
  isBy(post, user) || (post.state === 'published' && (!post.circleNo || isMember(post.circleNo, user?.id)))

interface Wanted {
  kind?: string
  keyword?: string
  circleNo?: string
  categoryId?: string
  /** The author's id. */
  by?: string
  /** Posts of the reader himself, in any state. */
  own?: boolean
  /** The reader's favourites, also those that were taken down since; the newest favourite first. */
  kept?: boolean
}

/**
 * The only function that decides which posts somebody finds: feeds, searches, favourites and his own posts all use it.
 * The newest come first, and a search looks in the titles. A list may contain posts that the reader can't open;
 * `mayRead` decides that.
 */
export function postsFor(reader: User | undefined, wanted: Wanted = {}): Post[] {
  const words = wanted.keyword?.toLowerCase().split(/\s+/).filter(Boolean) ?? []
  const isFound = (text: string) => words.every((word) => text.toLowerCase().includes(word))
  const found = posts.filter(
    (post) =>
      (!wanted.kind || post.kind === wanted.kind) &&
      (!wanted.circleNo || post.circleNo === wanted.circleNo) &&
      (!wanted.categoryId || post.categoryId === wanted.categoryId) &&
      (!wanted.by || post.authors.includes(wanted.by)) &&
      (wanted.own ? isBy(post, reader) : wanted.kept ? !!keptBy(post, reader) : post.state === 'published') &&
      (!words.length || isFound(`${post.title} ${mayRead(post, reader) ? wordsOf(post.text) : ''}`)),
  )
  const timeOf = (post: Post) => (wanted.kept ? keptBy(post, reader)!.time : post.time)
  found.sort((a, b) => timeOf(b) - timeOf(a))
  return words.length ? found.sort((a, b) => Number(isFound(b.title)) - Number(isFound(a.title))) : found
}

const authorsOf = ({ authors }: Pick<Post, 'authors'>, reader?: User): Author[] =>
  authors.flatMap((id) => users.get(id) ?? []).map((author) => asAuthor(author, reader))

/** The kinds of data packages, by their file extension. */
const KINDS: [type: string, endings: RegExp][] = [
  ['CAD', /\.(dwg|dxf)$/i],
  ['TEXT', /\.(txt|md)$/i],
  ['ARCHIVE', /\.(zip|rar|7z)$/i],
  ['PPT', /\.pptx?$/i],
  ['VISIO', /\.vsdx?$/i],
  ['IMAGE', /\.(jpe?g|png|gif|webp)$/i],
  ['PDF', /\.pdf$/i],
  ['EXCEL', /\.(xlsx?|csv)$/i],
  ['WORD', /\.docx?$/i],
]
const typeOfPackage = (name: string): string =>
  KINDS.find(([, endings]) => endings.test(name))?.[0] ?? 'OTHER'

/** The text of an HTML document, without tags. */
const wordsOf = (html: string) =>
  html
    .replace(/<[^>]+>/g, ' ')
    .replace(/&#(\d+);/g, (_, code: string) => String.fromCharCode(Number(code)))
    .replace(/\s+/g, ' ')
    .trim()

/** Converts plain text to HTML. */
export const htmlOf = (text: string): string =>
  text
    .split(/\n+/)
    .filter((line) => line.trim())
    .map((line) => `<p>${escaped(line)}</p>`)
    .join('')

/** The short text for lists. Film URLs and the start of a text are only for users who may read the post. */
function textOf(post: Post, reader?: User): string {
  if (post.kind === CONTENT.question) return post.title
  if (!mayRead(post, reader)) return ''
  return post.kind === CONTENT.film ? post.film! : wordsOf(post.text).slice(0, 100)
}

/** The post in the form for lists. */
export function rowOf(post: Post, reader?: User): ContentItem {
  const { id, kind, title, circleNo, views, likes, kept, time } = post
  const authorList = authorsOf(post, reader)
  const readable = mayRead(post, reader)
  const pictures = readable ? post.pictures : []
  const answers = kind === CONTENT.question ? answersOf(id) : []
  const commentNumber = kind === CONTENT.question ? answers.length : commentsBelow(id).length
  const counts = { commentNumber, zanNumber: likes.length, collectNumber: kept.length }
  const row: ContentItem = {
    informationType: kind,
    informationNo: id,
    acticleTitle: title,
    duration: post.duration ?? 0,
    informationText: textOf(post, reader),
    informationImg: pictures.map(({ downloadUrl }) => downloadUrl).join(kind === CONTENT.film ? ',' : ';'),
    videoCover: JSON.stringify(post.cover ? [post.cover] : []),
    firstCategoryId: post.categoryId,
    authorList,
    author: authorList[0]?.name ?? '',
    circleList: circleNo ? [{ circleNo, circleName: circles.get(circleNo)?.name ?? '' }] : [],
    acticleState: stateOfArticle(post.state),
    createTime: date(time),
    readdingNumberStr: views < 10_000 ? String(views) : `${(views / 10_000).toFixed(1)}万`,
    ...counts,
    isZan: reader && likes.includes(reader.id) ? '1' : '0',
    isCollect: keptBy(post, reader) ? '1' : '0',
    replyContent: (readable ? answers.at(-1)?.text : answers.length && '加入圈子后可以查看') || '',
  }
  const file = kind === CONTENT.dataPackage && storedFiles.get(post.file)
  if (!file) return row
  return {
    ...row,
    packageNo: id,
    title,
    attachmentType: typeOfPackage(file.name),
    attachmentName: file.name,
    commentNum: commentNumber,
    zanNum: likes.length,
    collectionNum: kept.length,
    auditStatus: stateOfArticle(post.state),
  }
}

/** The post in the form for its own page; without its content if the reader isn't allowed to see it. */
export function detailOf(post: Post, reader?: User): ContentDetail {
  const readable = mayRead(post, reader)
  const row = rowOf(post, reader)
  const file = storedFiles.get(post.file)
  return {
    ...row,
    ...(!readable && { informationText: '' }),
    readable,
    content: readable ? post.text : '',
    problemCode: JSON.stringify(readable ? [...post.pictures, ...(file ? [contentFile(file)] : [])] : []),
    size: file?.size,
  }
}
