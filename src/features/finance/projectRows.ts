import { extensionOf } from '@/api/attachments'
import { fileUpload, upInvoice } from '@/api/files'
import type { HandedInvoice } from '@/api/records/finance'
import { filesTo, ownFile, sendFiles, type OwnFile, type Send } from '@/features/media'
import { device } from '@/platform/device'
import { showOnlyText } from '@/platform/feedback'
import { files } from '@/platform/files'
import { chooseFiles } from '@/platform/files/choose'

/** An invoice for the settlement of a project, in the form. */
export interface Row {
  key: string
  /** At most one PDF. */
  files: OwnFile[]
  invoiceCode: string
  invoiceSum: string
  /** The server reads number and amount from the file. */
  reads: boolean
}

let last = 0
export const newRow = (more: Partial<Row> = {}): Row => ({
  key: `${Date.now()} ${++last}`,
  files: [],
  invoiceCode: '',
  invoiceSum: '',
  reads: false,
  ...more,
})

export const rowsOf = (invoices: HandedInvoice[]): Row[] =>
  invoices.map(({ fileId, fileName, invoiceNo, invoiceAmount }) =>
    newRow({
      files: fileId ? [{ attachCode: fileId, name: fileName, url: '' }] : [],
      invoiceCode: invoiceNo,
      invoiceSum: invoiceAmount,
    }),
  )

/** The server couldn't read number and amount from the file, so the user has to type them. */
export const isUnread = (row: Row): boolean =>
  row.reads && !!fileOf(row) && !(row.invoiceCode && row.invoiceSum)

export const fileOf = ({ files: [file] }: Row): string => file?.attachCode ?? ''

/** On an iPhone only one file can be chosen at a time. */
export const mostPdfs = () => (device.system === 'ios' ? 1 : 9)
const WRONG_KIND = '请上传pdf格式的文件。'

/** Lets the user choose PDFs. If one of the files isn't a PDF, none is taken: it may be an invoice that he needs. */
export async function choosePdfs(): Promise<string[]> {
  const paths = await chooseFiles({ endings: ['pdf'], count: mostPdfs() })
  if (paths.every((path) => extensionOf(path) === 'PDF')) return paths
  showOnlyText(WRONG_KIND)
  for (const path of paths) void files.remove(path)
  return []
}

/**
 * Uploads the files of the rows. The server reads number and amount from some of them, but what the user has typed
 * meanwhile is kept.
 */
export const sendFor =
  (rows: () => Row[], drop: (row: Row) => void): Send =>
  async (path, options) => {
    const rowOf = () => rows().find((one) => one.files[0]?.path === path)
    if (!rowOf()?.reads) return filesTo(fileUpload)(path, options)
    const { invoiceNo, invoiceAmount, ...stored } = await upInvoice(path, {}, options)
    const row = rowOf()
    if (!row) return stored
    const twin = invoiceNo && rows().some((one) => one !== row && one.invoiceCode === invoiceNo)
    if (twin) {
      showOnlyText(`发票${invoiceNo}已在列表中`)
      drop(row)
      return stored
    }
    row.invoiceCode ||= invoiceNo
    row.invoiceSum ||= invoiceAmount
    return stored
  }

/** Creates one row per file. */
export const readRows = (paths: string[]): Row[] =>
  paths.map((path) => newRow({ files: [ownFile(path)], reads: true }))

export const sendAll = (rows: Row[], send: Send): Promise<boolean> =>
  sendFiles(
    rows.flatMap((row) => row.files),
    send,
  )
