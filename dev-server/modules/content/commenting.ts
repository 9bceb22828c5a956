/*
 * Answers requests about comments: reading a thread, adding a comment, answering a question and
 * listing one's own comments. Each request names its subject by a number, which the functions in
 * `subjects` resolve, so that posts and the records of other modules share the same handlers. The
 * subject decides who may read, and its kind decides how comments are counted and which way of
 * answering is allowed. Comments are stored flat, with a link to the comment they answer; `shown`
 * builds the threads from these links.
 */
import { questionsReply, addComment, commentList, getMyComment } from '../../../src/api/content'
import { CONTENT, type Comment, type ContentKind, type OwnComment } from '../../../src/api/records/content'
import { date } from '../../../src/lib/date'
import { on, page, refuse } from '../../on'
import { users, type User } from '../../who'
import { asAuthor } from '../community'
import { addStoredComment, comments, commentsBelow, filesIn, type StoredComment } from './comments'
import { mayRead, posts, rowOf } from './posts'

/** What can be commented on, and how the author's list of comments shows it. */
export interface Subject {
  kind: ContentKind
  mayRead: (user?: User) => boolean
  about: (user: User) => Partial<OwnComment>
}

/**
 * Finds what a comment is about, by its number. A module whose records can be commented on adds a function:
 * `subjects.push((number) => …)`.
 */
export const subjects: ((number: string) => Subject | undefined)[] = [
  (number) => {
    const post = posts.get(number)
    return (
      post && {
        kind: post.kind,
        mayRead: (user) => mayRead(post, user),
        // The separator of the pictures changes from ";" to ",": "a;b" becomes "a,b".
        about: (user) => {
          const { informationImg, ...row } = rowOf(post, user)
          return { ...row, informationImg: informationImg.replaceAll(';', ',') }
        },
      }
    )
  },
]
/**
 * The first function that knows the number wins, so numbers must not overlap between modules.
 */
const subjectAt = (number: string): Subject | undefined => {
  for (const find of subjects) {
    const found = find(number)
    if (found) return found
  }
}

/** Answers to an answer are shown in the same thread, below its first comment. */
function shown(one: StoredComment, all: StoredComment[], reader?: User, under?: string): Comment {
  const authorOf = ({ userId }: StoredComment) => asAuthor(users.get(userId)!, reader)
  const answered = all.find(({ id }) => id === one.to)
  // Collects answers at any depth into one flat list, each followed by its own answers. If B
  // answers A and C answers B, the thread of A lists B, then C. Only C gets a `replyTo`, the
  // author of B, because B answers the first comment itself.
  const below = (id: string): StoredComment[] =>
    all.filter(({ to }) => to === id).flatMap((answer) => [answer, ...below(answer.id)])
  return {
    replyId: one.id,
    replyContent: one.text,
    replyTime: date(one.time),
    problemCode: JSON.stringify(one.pictures),
    author: authorOf(one),
    replyTo: under && answered && answered.id !== under ? authorOf(answered).name : '',
    replyList: under ? [] : below(one.id).map((answer) => shown(answer, all, reader, one.id)),
    ...(one.state === 'review' && { inReview: true }),
  }
}

on(
  commentList,
  ({ data, user }) => {
    const subject = subjectAt(data.informationNo)
    if (!subject?.mayRead(user)) return { list: [], total: 0 }
    const all = commentsBelow(data.informationNo)
    const first = all.filter(({ to }) => !to).reverse()
    // Comments under review are missing from `all`, so they are fetched separately and shown to
    // their author only. A visitor has no id and gets none.
    const waiting = comments.filter(
      (one) => one.about === data.informationNo && one.userId === user?.id && one.state === 'review',
    )
    const { list, total } = page([...waiting.reverse(), ...first], data)
    // A question counts its direct answers, other subjects count nested answers too. Comments
    // under review are in the paged list, but not in this count.
    const count = subject.kind === CONTENT.question ? first.length : all.length
    return { list: list.map((one) => shown(one, all, user)), total, count }
  },
  { visitors: true },
)

on(
  addComment,
  ({ data, user }) => {
    const { informationNo, replyId: to, problemCode } = data
    const text = data.replyContent.trim()
    const subject = subjectAt(informationNo) ?? refuse('该内容已删除')
    if (!subject.mayRead(user)) refuse('加入圈子后才能评论')
    // The answered comment must belong to the same subject. An unknown id fails here as well.
    if (to && comments.get(to)?.about !== informationNo) refuse('该评论已删除')
    // Comments added here are published at once, so a direct answer to a question must go through
    // `questionsReply`, which stores it for review.
    if (subject.kind === CONTENT.question && !to) refuse('请通过“回答”回复问题')
    const pictures = filesIn(problemCode, user)
    if (!text && !pictures.length) refuse('请输入评论内容')
    if (text.length > 500) refuse('评论最多500个字')
    const one = addStoredComment(user, informationNo, text, { pictures, ...(to && { to }) })
    return shown(one, commentsBelow(informationNo), user)
  },
  {
    stores: { problemCode: 'jsonList' },
  },
)

/** Stores the answer to a question, and answers its number. It becomes visible after the maker's review. */
on(
  questionsReply,
  ({ data, user }) => {
    const question = posts.get(data.informationNo)
    if (question?.kind !== CONTENT.question) refuse('该问题已删除')
    if (!mayRead(question, user)) refuse('加入圈子后才能回答')
    const text = data.replyContent.trim() || refuse('请输入回答内容')
    // This `state` replaces the default "published" in `addStoredComment`, which keeps the answer
    // out of `commentsBelow`.
    return addStoredComment(user, question.id, text, {
      pictures: filesIn(data.problemCode, user),
      state: 'review',
    }).id
  },
  { stores: { problemCode: 'jsonList' } },
)

on(getMyComment, ({ data, user }) => {
  const word = data.keyword?.trim() ?? ''
  // If its subject is gone, a comment has no kind and does not match the requested type. The `!`
  // in the list below relies on this.
  const found = comments
    .filter(
      (one) =>
        one.userId === user.id &&
        one.state === 'published' &&
        subjectAt(one.about)?.kind === data.searchType &&
        one.text.includes(word),
    )
    .sort((a, b) => b.time - a.time)
  const { list, total } = page(found, data)
  // The order of the fields matters: empty defaults first, then what the subject fills in, then
  // the comment's own fields, which win. `replyNum` counts direct answers only.
  return {
    list: list.map((one): OwnComment => ({
      acticleTitle: '',
      informationImg: '',
      videoCover: '',
      courseName: '',
      courseReleaseId: '',
      informationText: '',
      attachmentType: '',
      attachmentName: '',
      ...subjectAt(one.about)!.about(user),
      informationNo: one.about,
      replyId: one.id,
      replyContent: one.text,
      replyTime: date(one.time),
      replyNum: comments.filter(({ to, state }) => to === one.id && state === 'published').length,
    })),
    total,
  }
})
