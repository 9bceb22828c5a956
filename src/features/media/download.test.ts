/*
 * Tests fileDownload with the platform modules mocked, so that no request is sent and no file is
 * written. Each case checks the returned result, the words shown to the user and the stored map
 * from address to local path. The successful cases cover pictures and other files, with and
 * without a hint; the failing ones must leave the map unset.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { showOnlyText } from '@/platform/feedback'
import { download } from '@/platform/http'
import { keepInAlbum } from '@/platform/pictures'
import { storage } from '@/platform/storage'
import { fileDownload } from './download'

vi.mock('@/platform/feedback', () => ({
  showOnlyText: vi.fn(),
  showLoading: vi.fn(),
  hideLoading: vi.fn(),
  confirmBox: vi.fn(),
}))
vi.mock('@/platform/http', () => ({ download: vi.fn() }))
vi.mock('@/platform/pages')
vi.mock('@/platform/pictures', () => ({ keepInAlbum: vi.fn(async () => true), previewImgView: vi.fn() }))
vi.mock('@/platform/files/downloads', () => ({ saveToDownloads: async () => '下载' }))
vi.mock('@/platform/files', () => ({
  files: { copy: async (_path: string, name: string) => `phone:/downloads/${name}`, remove: async () => {} },
}))

const address = '/api/common/noAuth/download?attachCode=c0de'
beforeEach(() => {
  vi.clearAllMocks()
  // The storage isn't mocked, so an entry from one test would still be there in the next.
  storage.remove('IMFileStorageMap')
  vi.mocked(download).mockResolvedValue({ status: 200, path: 'phone:/temp/download' })
})

// The ending is matched without regard to case, so .HEIC counts as a picture. The folder name in
// the last text comes from the mocked saveToDownloads.
it.each([
  ['屋顶.HEIC', false, '已保存到相册'],
  ['屋顶.HEIC', true, '已下载，可以在相册中查看下载内容'],
  ['A&B.pdf', false, '下载完成'],
  ['A&B.pdf', true, '已下载，可在下载文件夹查看下载内容'],
])('%s is saved under its name (hint: %s)', async (name, hint, words) => {
  const path = `phone:/downloads/${name}`
  expect(await fileDownload(address, name, hint)).toEqual({ success: true, path })
  expect(showOnlyText).toHaveBeenCalledWith(words, 3)
  expect(keepInAlbum).toHaveBeenCalledTimes(name.endsWith('HEIC') ? 1 : 0)
  expect(storage.get('IMFileStorageMap')).toEqual({ [address]: path })
})

it("a failed download tells the user, and isn't stored as downloaded", async () => {
  vi.mocked(download).mockResolvedValueOnce({ status: 404, path: 'phone:/temp/download' })
  expect(await fileDownload(address, 'a.jpg')).toEqual({ success: false })
  vi.mocked(download).mockRejectedValueOnce({ errMsg: '请求超时' })
  expect(await fileDownload(address, 'a.pdf')).toEqual({ success: false })
  vi.mocked(download).mockRejectedValueOnce({ errMsg: '手机存储空间不足' })
  expect(await fileDownload(address, 'a.pdf')).toEqual({ success: false })
  // Here the download itself succeeds with the default answer, and only the album refuses the
  // picture. That happens before the path is stored.
  vi.mocked(keepInAlbum).mockResolvedValueOnce(false)
  expect(await fileDownload(address, 'a.jpg')).toEqual({ success: false })
  // Four failures give three messages: when keepInAlbum answers false, fileDownload returns
  // without showing any words itself.
  expect(vi.mocked(showOnlyText).mock.calls).toEqual([
    ['下载失败：404', 3],
    ['下载失败，请重试', 3],
    ['手机存储空间不足，请清理后重试', 3],
  ])
  expect(storage.get('IMFileStorageMap')).toBeUndefined()
})
