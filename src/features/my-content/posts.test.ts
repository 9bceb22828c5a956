/*
 * Runs one table of tabs and states through the four functions for posts, so that label, swipe
 * action, sharing and result text are checked together for each row.
 */
import { expect, it } from 'vitest'
import type { AuditResult, OwnPost } from '@/api/records/content'
import { deedOf, isShareable, resultOf, postState } from './posts'

// The same state differs by tab: "1" is under review in tab 0 but published in tab 1.
it.each([
  // [tab, state, label, action of a swipe, can be shared, text of the result]
  ['0', '0', undefined, undefined, false, '发布失败'],
  ['0', '1', '审核中', undefined, false, '审核中'],
  ['0', '2', '发布成功', '下架', true, '发布成功'],
  ['2', '3', '已下架', '上架', false, undefined],
  ['2', '4', '发布失败', undefined, false, '发布失败'],
  ['1', '1', '发布成功', '删除', false, '发布成功'],
  ['1', '2', '审核中', '删除', false, '审核中'],
  ['3', '0', '发布失败', '删除', false, '发布失败'],
  ['8', '0', '待提交审核', undefined, false, undefined],
  ['8', '2', '审核通过', undefined, true, undefined],
  ['8', '4', '审核驳回', undefined, false, undefined],
])('knows the state of tab %s with "%s"', (tab, state, label, deed, shared, result) => {
  // Each tab reads its state from another field; tabs 0 and 2 fall back to `acticleState`.
  const field = { 1: 'questionAudit', 3: 'auditState', 8: 'auditStatus' }[tab] ?? 'acticleState'
  const post = { [field]: state } as unknown as OwnPost
  expect(postState(post, tab)).toBe(label)
  expect(deedOf(post, tab)[0]?.name).toBe(deed)
  expect(isShareable(post, tab)).toBe(shared)
  if (tab !== '8') expect(resultOf(post as unknown as AuditResult, tab)).toBe(result)
})
