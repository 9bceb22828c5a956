/*
 * Checks which page or viewer `filePreview` picks for a file name and what it sends there, then
 * how `fullName` builds a name from title and address. The page, picture and message modules are
 * mocked, so the tests read the recorded calls.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { desk } from '@/platform/desk'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'
import { emit } from '@/platform/pages/__mocks__'
import { filePreview, fullName } from './preview'
import { viewAttached } from './picture'

vi.mock('@/platform/feedback', () => ({ showOnlyText: vi.fn() }))
vi.mock('./picture', () => ({ viewAttached: vi.fn() }))
vi.mock('@/platform/pages')
// Without this, calls from earlier tests would break the exact call list and count below.
beforeEach(() => void vi.clearAllMocks())

const url = 'https://files/download?attachCode=c0de'

// The address gets the title from its last dot on. Without a dot, `lastIndexOf` gives -1, which is
// raised to 0, so the whole title is appended.
it.each([
  ['report A&B.PDF', '.PDF'],
  ['报告', '报告'],
])('Android shows %s on the attachment page', (title, ending) => {
  desk.system = 'android'
  filePreview(title, url)
  expect(open).toHaveBeenCalledWith('pages/common/fileView')
  const data = { title, fileSrc: `${url}&${ending}`, isFileDown: false, attacheUrl: url }
  expect(emit).toHaveBeenCalledWith('dataFun', { data })
})

it('an iPhone has its own page', () => {
  desk.system = 'ios'
  filePreview('report.PDF', url)
  expect(open).toHaveBeenCalledWith('pages/page/filePreviewPage/filePreviewOfiOS')
  expect(emit).toHaveBeenCalledWith('filePreviewDatazr', { title: 'report.PDF', url })
})

it("pictures, videos and archives don't open as documents", () => {
  filePreview('roof.JPEG', url)
  expect(viewAttached).toHaveBeenCalledWith('roof.JPEG', url, true)
  filePreview('a&url=b.webm', url)
  // Comparing the whole call list also proves that the picture before opened no page.
  expect(vi.mocked(open).mock.calls).toEqual([['pages/common/videoPlay', { url, name: 'a&url=b.webm' }]])
  filePreview('a.zip', url)
  expect(showOnlyText).toHaveBeenCalledWith('ZIP/RAR格式不可预览')
  expect(open).toHaveBeenCalledOnce()
})

const sheet = '/download?fileId=5eed&.pdf'
// From `sheet` the pattern takes the code "5eed" and the ending ".pdf". The ending is added only
// to a title without a dot, and the acceptance bill ignores its title.
it.each([
  [{ title: 'report.pdf', fileSrc: sheet }, 'report.pdf'],
  [{ title: '保险单', fileSrc: sheet }, '保险单.pdf'],
  [{ title: '保险单', fileSrc: '/download?attachCode=5eed' }, '保险单'],
  [{ title: '电子验收单', fileSrc: sheet, type: '创建电子验收单' }, '5eed.pdf'],
])('%o is called %s', (file, name) => {
  expect(fullName(file)).toBe(name)
})
