import type { NoticeAttachment } from '@/api/records/notice'

/** A deduction, with the data of its push notice. */
export interface Deduction {
  content?: string
  orderCode?: string
  projectName?: string
  taskType?: string
  /** In yuan. */
  ducMoney?: string | number
  ducReason?: string
}

/**
 * The address of an attached picture; undefined for other files. Names with an extension in capitals count as
 * documents, whose page can show them, too.
 */
export function pictureOf({ fileName, thumbnailBaseUrl, fileId, src }: NoticeAttachment): string | undefined {
  const type = fileName?.split('.').pop() ?? ''
  if (!['jpg', 'jpeg', 'bmp', 'png', 'gif'].includes(type)) return undefined
  return thumbnailBaseUrl ? `${thumbnailBaseUrl}${fileId}?mode=4&w=0&h=0` : (src ?? '')
}
