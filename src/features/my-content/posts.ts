/*
 * Turns the audit codes of the user's own posts into labels, and decides from the same codes which
 * swipe action is offered and whether a post can be shared. The tab code picks both the field that
 * holds the state and the table that names it: questions and replies share one table, articles and
 * videos another, and technical documents have their own. A state that its table doesn't list
 * gives undefined.
 */
import {
  ASKED,
  POSTED,
  type AskedState,
  type AuditResult,
  type OwnPost,
  type PostedState,
} from '@/api/records/content'

const REVIEW = '审核中'
const DONE = '发布成功'
const FAILED = '发布失败'
const DOWN = '已下架'

/** The tabs, by the codes of the server. */
export const TABS = [
  { value: '0', label: '图文' },
  { value: '2', label: '视频' },
  { value: '1', label: '提问' },
  { value: '3', label: '回复' },
  { value: '8', label: '技术资料' },
]

type Names<State extends string> = Partial<Record<State | '', string>>
const STATES: { post: Names<PostedState>; question: Names<AskedState>; package: Names<PostedState> } = {
  post: {
    [POSTED.review]: REVIEW,
    [POSTED.published]: DONE,
    [POSTED.down]: DOWN,
    [POSTED.failed]: FAILED,
  },
  question: { [ASKED.published]: DONE, [ASKED.review]: REVIEW, [ASKED.failed]: FAILED },
  package: {
    [POSTED.new]: '待提交审核',
    [POSTED.review]: '待审核',
    [POSTED.published]: '审核通过',
    [POSTED.down]: DOWN,
    [POSTED.failed]: '审核驳回',
  },
}

/** The label of a post's state; undefined for a state without one. */
export function postState(post: OwnPost, tab: string): string | undefined {
  if (tab === '8') return STATES.package[post.auditStatus ?? '']
  if (tab === '1') return STATES.question[post.questionAudit ?? '']
  return tab === '3' ? STATES.question[post.auditState ?? ''] : STATES.post[post.acticleState]
}

export type Deed = 'down' | 'up' | 'delete'
/** The actions that a swipe reveals. */
export function deedOf(
  { acticleState }: OwnPost,
  tab: string,
): { name: string; look: 'danger'; deed: Deed }[] {
  const look = 'danger'
  // Questions and replies can be deleted in any state, as their state isn't read here.
  if (tab === '1' || tab === '3') return [{ name: '删除', look, deed: 'delete' }]
  if (tab === '8') return []
  // Only these two states have an action, each leading to the other; a post in review or failed
  // gets an empty list.
  if (acticleState === POSTED.published) return [{ name: '下架', look, deed: 'down' }]
  return acticleState === POSTED.down ? [{ name: '上架', look, deed: 'up' }] : []
}

/**
 * Questions and replies can't be shared, whatever their state.
 */
export const isShareable = (post: OwnPost, tab: string): boolean =>
  tab === '8'
    ? post.auditStatus === POSTED.published
    : ['0', '2'].includes(tab) && post.acticleState === POSTED.published

/** The text below the user's own post. A post that was taken down has none, since it had passed its review. */
export function resultOf(result: AuditResult, searchType: string): string | undefined {
  if (searchType === '1') return STATES.question[result.questionAudit ?? '']
  if (searchType === '3') return STATES.question[result.auditState ?? '']
  const { acticleState } = result
  // Has to come before the lookup, since `STATES.post` has no entry for `new` and would give
  // undefined.
  if (acticleState === POSTED.new) return FAILED
  return !acticleState || acticleState === POSTED.down ? undefined : STATES.post[acticleState]
}
