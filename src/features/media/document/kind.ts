import { extensionOf } from '@/api/attachments'
import { CallFailure } from '@/api/failure'

/** How a document is shown; of the "old" ones only the words, and "other" can only be saved. */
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

/** By a file's name; nothing when the name has no ending. */
export const kindOf = (name: string): DocumentKind | undefined =>
  /\.\w{1,5}$/.test(name) ? (KINDS[extensionOf(name)] ?? 'other') : undefined

/**
 * Some senders put the file's ending behind its address, as "&.pdf" or ".pdf", for a viewer that goes by it. Here is
 * the address itself.
 */
export const plainAddress = (address: string): string =>
  address.replace(/&\.\w*$/, '').replace(/([?&](?:attachCode|fileId)=[^&.]+)\.\w+$/, '$1')

/** Why a server that answered gave no file; one in trouble may give it later. */
export const notThere = (status: number) =>
  new CallFailure(status === 404 ? '文件不存在或已被删除' : `下载失败：${status}`, undefined, status < 500)
