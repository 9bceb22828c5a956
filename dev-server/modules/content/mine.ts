/*
 * Answers the app's requests about what a user has written or saved: lists of his posts, answers
 * and favourites, the result of a review, taking a post down or publishing it again, and deletion.
 * The lists come from `postsFor` or `answersBy`, are cut to a page, and only then become rows.
 * Requests for a single record go through `ownAt` or `ownAnswerAt`, which refuse a missing record
 * and somebody else's alike, so the code after them may change or remove what it gets.
 */
import {
  delQuestionOrReply,
  getMyCollection,
  getMyRelease,
  getWikiAuditResult,
  wikiUpOrOut,
} from '../../../src/api/content'
import { CONTENT, type CollectedCourse, type OwnPost } from '../../../src/api/records/content'
import { date } from '../../../src/lib/date'
import { on, page, refuse } from '../../on'
import type { User } from '../../who'
import { comments, removeComment, type StoredComment } from './comments'
import { isBy, posts, postsFor, rowOf, stateOfArticle, stateOfQuestion, type Post } from './posts'

/** The posts, answers and favourites of a user. */

const answersBy = (user: User, word: string): StoredComment[] =>
  comments
    .filter((one) => one.userId === user.id && !one.to && posts.get(one.about)?.kind === CONTENT.question)
    .filter((one) => `${one.text} ${posts.get(one.about)!.title}`.includes(word))
    .sort((a, b) => b.time - a.time)

/**
 * The question's row comes first, so that the answer's own text and date replace the newest answer
 * and the question's date that `rowOf` fills in.
 */
const ownAnswer = (one: StoredComment, user: User): OwnPost => ({
  ...rowOf(posts.get(one.about)!, user),
  replyId: one.id,
  replyContent: one.text,
  createTime: date(one.time),
  auditState: stateOfQuestion(one.state),
})

const ownPost = (post: Post, user: User): OwnPost => {
  const row = rowOf(post, user)
  // A film has no answers, so its empty `replyContent` carries the number of views instead: 12,345
  // views become "1.2万".
  if (post.kind === CONTENT.film) return { ...row, replyContent: row.readdingNumberStr }
  return post.kind === CONTENT.question ? { ...row, questionAudit: stateOfQuestion(post.state) } : row
}

on(getMyRelease, ({ data, user }) => {
  const { searchType: kind, keyword = '' } = data
  // Answers are comments, which `postsFor` can't find. `answersBy` looks for the keyword as one
  // case-sensitive piece of text, while `postsFor` splits it into words and ignores case.
  if (kind === '3') {
    const { list, total } = page(answersBy(user, keyword.trim()), data)
    return { list: list.map((one) => ownAnswer(one, user)), total }
  }
  const { list, total } = page(postsFor(user, { kind, keyword, own: true }), data)
  return { list: list.map((post) => ownPost(post, user)), total }
})

const ownAt = (number: string, user: User): Post => {
  const post = posts.get(number)
  return post && isBy(post, user) ? post : refuse('该内容不存在')
}
const ownAnswerAt = (id: string, user: User): StoredComment => {
  const one = comments.get(id)
  return one?.userId === user.id ? one : refuse('该回复不存在')
}

on(getWikiAuditResult, ({ data, user }) => {
  const isAnswer = data.searchType === '3'
  const answer = isAnswer ? ownAnswerAt(String(data.replyId), user) : undefined
  // The question usually belongs to somebody else, so only the answer is checked for its owner,
  // and `ownAt` is left to posts.
  const post = answer ? posts.get(answer.about)! : ownAt(data.informationNo, user)
  return {
    informationText: answer ? post.title : post.text,
    acticleTitle: post.title,
    replyContent: answer?.text ?? '',
    informationImg: post.pictures.map(({ downloadUrl }) => downloadUrl).join(';'),
    problemCode: JSON.stringify(post.pictures),
    auditReason: (answer ?? post).refusal,
    ...(answer
      ? { auditState: stateOfQuestion(answer.state) }
      : post.kind === CONTENT.question
        ? { questionAudit: stateOfQuestion(post.state) }
        : { acticleState: stateOfArticle(post.state) }),
  }
})

/**
 * Only published posts can be taken down, and only those can be published again. A post in review, or a refused one,
 * keeps its state.
 */
on(wikiUpOrOut, ({ data, user }) => {
  const post = ownAt(data.informationNo, user)
  // Any type but 1 means taking down. A post in review fails both ways, as it is neither "down"
  // nor "published".
  const up = Number(data.type) === 1
  if (post.state !== (up ? 'down' : 'published')) refuse(up ? '当前状态不能上架' : '当前状态不能下架')
  post.state = up ? 'published' : 'down'
})

/** Deletes a question, or only an answer to it. */
on(delQuestionOrReply, ({ data, user }) => {
  if (data.replyId) return removeComment(ownAnswerAt(data.replyId, user).id)
  const question = ownAt(data.informationNo, user)
  if (question.kind !== CONTENT.question) refuse('只能删除提问和回复')
  // The comments go before the question, because `ownAnswerAt` would still find an answer left
  // behind, and `getWikiAuditResult` counts on its post being there.
  for (const one of comments.filter(({ about }) => about === question.id)) comments.remove(one.id)
  posts.remove(question.id)
})

/** The favourite courses of a user. The module `courses` sets this function. */
export const collectedCourses: { find: (user: User, keyword: string) => CollectedCourse[] } = {
  // Until the function is set, the list of favourite courses is empty.
  find: () => [],
}

on(getMyCollection, ({ data, user }) => {
  const { searchType: kind, keyword = '' } = data
  if (kind === '3') return page(collectedCourses.find(user, keyword.trim()), data)
  const { list, total } = page(postsFor(user, { kind, keyword, kept: true }), data)
  return { list: list.map((post) => rowOf(post, user)), total }
})
