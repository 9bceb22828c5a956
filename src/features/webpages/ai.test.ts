/*
 * Runs the summary and the actions of the assistant's pages against mocks, so nothing is really
 * picked, uploaded or forwarded. Replies are collected in a list and compared in order.
 */
import { expect, it, vi } from 'vitest'
import { forwardCardToIM } from '@/features/im'
import { choosePictures } from '@/platform/pictures'
import { uploadPicture } from '@/api/files'
import { obey, summaryOf } from './ai'

vi.mock('@/features/im', () => ({ forwardCardToIM: vi.fn() }))
vi.mock('@/platform/pictures', () => ({ choosePictures: vi.fn() }))
// The copy yields just the new name, so the upload mock can tell the pictures apart by their
// ending.
vi.mock('@/platform/files', () => ({ files: { copy: async (_: string, name: string) => name } }))
vi.mock('@/platform/pages')
vi.mock('@/platform/share', () => ({}))
vi.mock('@/platform/device', () => ({}))
vi.mock('@/features/media', () => ({}))
vi.mock('@/api/files', () => ({ uploadPicture: vi.fn() }))

it.each([
  ['<p>签到 &amp; 签退</p>', '签到 & 签退'],
  ['<p>一</p>\n  <p>二&nbsp;三</p>', '一 二 三'],
  ['字'.repeat(60), '字'.repeat(50)],
])('sums up %j', (html, words) => expect(summaryOf(html)).toBe(words))

it('tells the page of each picture by itself, also of one that fails', async () => {
  vi.mocked(choosePictures).mockResolvedValue(['phone:/pictures/a.PNG', 'phone:/pictures/b'])
  // The first picture passes because its ending `PNG` is put in lower case; the second has no
  // ending, becomes `.jpg` and is refused.
  vi.mocked(uploadPicture).mockImplementation(async (name) => {
    if (name.endsWith('.png')) return { code: 'c0de', name, url: '/c0de' }
    throw new Error('refused')
  })
  const heard: unknown[] = []
  obey({ action: 'uploadImage', sourceType: 'album', count: 3, batchId: 'B' }, (one) => heard.push(one))
  // `obey` returns nothing to await, so the test polls for three replies: one for the batch and
  // one for each picture.
  await vi.waitFor(() => expect(heard).toHaveLength(3))
  expect(vi.mocked(uploadPicture).mock.calls.map(([name]) => name)).toEqual(['img_B_0.png', 'img_B_1.jpg'])
  expect(heard).toMatchObject([
    { event: 'picked', count: 2 },
    { event: 'done', requestId: 'B_0', attachCode: 'c0de' },
    { event: 'fail', requestId: 'B_1' },
  ])
})

it('hands an answer on as a card that opens it again, and knows no action by accident', () => {
  obey({ action: 'IM', content: '三天', messageId: 7 }, () => {})
  // Plain objects inherit `toString`, so a lookup that didn't ask for own properties would find a
  // function here and call it.
  obey({ action: 'toString' }, () => {})
  const pageParams = JSON.stringify({ messageId: 7, jumpUrl: 'aiMessageDetail' })
  expect(forwardCardToIM).toHaveBeenCalledExactlyOnceWith(
    '【卡片】晓问咨询',
    expect.objectContaining({ type: '1100', pageParams }),
  )
})
