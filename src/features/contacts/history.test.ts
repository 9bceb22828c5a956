/*
 * Checks the one-line summaries of search results, including cards, whose fields arrive as a JSON
 * string in `attach`.
 */
import { expect, it, vi } from 'vitest'
import type { HistoryHit } from '@/api/records/contact'
import { formartMsgContent } from './history'

vi.mock('@/features/im', () => ({ imInfo: { account: 'im01' } }))

const card = (fields: object) => ({ msgType: 'CUSTOM', body: '【卡片】', attach: JSON.stringify(fields) })
// The last two rows fall back to `body`: type 1003 has no summary of its own, and broken JSON
// counts as a card without fields.
it.each([
  [{ msgType: 'TEXT', body: '到了' }, '到了'],
  [{ msgType: 'FILE', attachName: '图纸', attachExt: 'pdf' }, '「文件」图纸.pdf'],
  [card({ type: '1005', title: '例会' }), '「卡片」例会'],
  [card({ type: '1006', orderTypeName: '安装', orderCode: 'FW1' }), '「卡片」安装-FW1'],
  [card({ type: '1003', notice: '停电' }), '【卡片】'],
  [{ msgType: 'CUSTOM', body: '旧卡片', attach: '{broken' }, '旧卡片'],
] as [Partial<HistoryHit>, string][])('summarises a search result (%#)', (hit, line) =>
  expect(formartMsgContent(hit as HistoryHit)).toBe(line),
)
