/*
 * Runs the real sharing code on mocked downloads, files and feedback, and checks whether a file is
 * opened or saved, and under which name.
 */
import { expect, it, vi } from 'vitest'
import { share, shareOrOpenFile } from '.'

/**
 * Hoisted because `vi.mock` calls move above ordinary constants. The mocks read its fields when
 * called, so each test can replace them.
 */
const phone = vi.hoisted(() => ({ type: '', saved: [] as string[] }))
vi.mock('../http', () => ({ download: async () => ({ path: 'phone:/temp/a' }) }))
vi.mock('../files', () => ({
  files: { read: async () => new Blob([], { type: phone.type }), url: async () => 'blob:a' },
}))
vi.mock('../files/downloads', () => ({
  saveToDownloads: async (_path: string, name: string) => void phone.saved.push(name),
}))
vi.mock('../feedback', () => ({ showLoading: vi.fn(), hideLoading: vi.fn(), showOnlyText: vi.fn() }))
vi.mock('../device', () => ({ copyText: vi.fn() }))

it.each([
  ['application/pdf', true],
  ['text/plain', true],
  ['image/webp', true],
  ['video/mp4', true],
  ['text/html', false],
  ['image/svg+xml', false],
  ['application/xhtml+xml', false],
  ['', false],
])('a file of type "%s" opens in the app: %s', async (type, opens) => {
  const open = vi.fn(() => ({}))
  vi.stubGlobal('window', { open })
  // Only `type` varies: the name's ending PDF merely keeps each case off the picture branch.
  Object.assign(phone, { type, saved: [] })
  // What the server calls it doesn't count.
  await shareOrOpenFile('/a', '', '方案.pdf')
  expect([open.mock.calls.length, phone.saved]).toEqual(opens ? [1, []] : [0, ['方案.pdf']])
})

it('saves a file that the phone can hand to no other app', async () => {
  // With a `url` as well, this refusal would copy the link and save nothing.
  vi.stubGlobal('navigator', { canShare: () => false })
  phone.saved = []
  await share({ title: '图纸包', files: ['phone:/shared/图纸包.zip'] })
  expect(phone.saved).toEqual(['图纸包.zip'])
})
