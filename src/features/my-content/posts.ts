import type { AuditResult, OwnPost } from '@/api/records/content'

type Look = 'primary' | 'success' | 'warning' | 'danger'
interface State {
  label: string
  look: Look
}

const REVIEW: State = { label: '审核中', look: 'primary' }
const DONE: State = { label: '发布成功', look: 'success' }
const FAILED: State = { label: '发布失败', look: 'danger' }
const DOWN: State = { label: '已下架', look: 'warning' }

/** The tabs, by the code that the server knows them by. */
export const TABS = [
  { value: '0', label: '图文' },
  { value: '2', label: '视频' },
  { value: '1', label: '提问' },
  { value: '3', label: '回复' },
  { value: '8', label: '技术资料' },
]

/** What each kind's numbers mean: a question's "1" is published, an article's "1" is in review. */
const STATES: Record<'post' | 'question' | 'package', Record<string, State>> = {
  post: { 1: REVIEW, 2: DONE, 3: DOWN, 4: FAILED },
  question: { 1: DONE, 2: REVIEW, 0: FAILED },
  package: {
    0: { label: '待提交审核', look: 'primary' },
    1: { label: '待审核', look: 'primary' },
    2: { label: '审核通过', look: 'success' },
    3: DOWN,
    4: { label: '审核驳回', look: 'danger' },
  },
}

/** How far a post is; nothing for a state without a name. */
export function stateOf(post: OwnPost, tab: string): State | undefined {
  if (tab === '8') return STATES.package[post.auditStatus ?? '']
  if (tab === '1') return STATES.question[post.questionAudit ?? '']
  return tab === '3' ? STATES.question[post.auditState ?? ''] : STATES.post[post.acticleState]
}

export type Deed = 'down' | 'up' | 'delete'
/** What a swipe offers. */
export function deedOf(
  { acticleState }: OwnPost,
  tab: string,
): { name: string; look: 'danger'; deed: Deed }[] {
  const look = 'danger'
  if (tab === '1' || tab === '3') return [{ name: '删除', look, deed: 'delete' }]
  if (tab === '8') return []
  if (acticleState === '2') return [{ name: '下架', look, deed: 'down' }]
  return acticleState === '3' ? [{ name: '上架', look, deed: 'up' }] : []
}

export const isShareable = (post: OwnPost, tab: string): boolean =>
  tab === '8' ? post.auditStatus === '2' : ['0', '2'].includes(tab) && post.acticleState === '2'

/** The line under one's own post. What was taken down had passed its review, so it has none. */
export function resultOf(result: AuditResult, searchType: string): State | undefined {
  if (searchType === '1') return STATES.question[result.questionAudit ?? '']
  if (searchType === '3') return STATES.question[result.auditState ?? '']
  const { acticleState = '' } = result
  if (acticleState === '0') return FAILED
  return acticleState === '3' ? undefined : STATES.post[acticleState]
}
