import { extensionOf } from '@/api/attachments'
import { CallFailure } from '@/api/failure'

/** The component that shows a document. "old": only its text can be shown; "other": it can only be saved. */
export type DocumentKind =
  | 'pdf'
  | 'word'
  | 'sheet'
  | 'slides'
  | 'old'
  | 'text'
  | 'picture'
  | 'video'
  | 'other'

const KINDS: Partial<Record<string, DocumentKind>> = {
  PDF: 'pdf',
  DOCX: 'word',
  XLSX: 'sheet',
  XLS: 'sheet',
  CSV: 'sheet',
  PPTX: 'slides',
  DOC: 'old',
  PPT: 'old',
  TXT: 'text',
  LOG: 'text',
  JPG: 'picture',
  JPEG: 'picture',
  PNG: 'picture',
  GIF: 'picture',
  BMP: 'picture',
  WEBP: 'picture',
  MP4: 'video',
  MOV: 'video',
  WEBM: 'video',
  OGG: 'video',
}

/** The kind by the extension of a file name; undefined without an extension. */
export const kindOf = (name: string): DocumentKind | undefined =>
  /\.\w{1,5}$/.test(name) ? (KINDS[extensionOf(name)] ?? 'other') : undefined

/** Removes the file extension that some senders append to an address, as "&.pdf" or ".pdf". */
export const plainAddress = (address: string): string =>
  address.replace(/&\.\w*$/, '').replace(/([?&](?:attachCode|fileId)=[^&.]+)\.\w+$/, '$1')

/** The error for a failed download. Only server errors (5xx) are worth a retry. */
export const notThere = (status: number) =>
  new CallFailure(status === 404 ? '文件不存在或已被删除' : `下载失败：${status}`, undefined, status < 500)
