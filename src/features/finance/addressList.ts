/*
 * Requests a file for the settled orders from the server and passes it on. Images go to the share
 * dialog on every system; other files are shared too, except on iOS, where they go to
 * `fileDownload`.
 */
import { isImage } from '@/api/attachments'
import { getAddress } from '@/api/finance'
import type { SettledOrder } from '@/api/records/finance'
import { fileDownload, sharePop } from '@/features/media'
import { device } from '@/platform/device'
import { withLoading, showOnlyText } from '@/platform/feedback'

/** Creates the list of addresses for an invoice, and shares it. All orders get the same invoice numbers. */
export async function exportAddresses(orders: SettledOrder[], numbers: string[]): Promise<void> {
  const invoiceCode = numbers.join(',')
  // Each order is copied with the joined numbers, so "1" and "2" become "1,2" on all of them, and
  // the caller's orders stay unchanged.
  const { ok, data } = await withLoading('', () =>
    getAddress(orders.map((order) => ({ ...order, invoiceCode }))),
  )
  if (!ok || !data) return
  const { url, fileName: name = '', thumbnailUrl: imageUrl } = data
  if (!url) return showOnlyText('获取文件链接失败')
  if (isImage(name))
    await sharePop({ href: url, imageUrl: imageUrl || url, title: name, type: 2 }, ['微信好友'])
  else if (device.system === 'ios') await fileDownload(url, name)
  else await sharePop({ title: name, file: { name, url } }, ['微信好友'])
}
