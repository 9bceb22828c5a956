import { dropFile, type OwnFile } from '@/features/media'
import type { HandedInvoice } from '@/api/records/finance'
import { deepClone } from '@/lib/clone'
import { useDraft, type Draft } from '@/session'

/** A photographed invoice in the form. */
export interface PhotoRow {
  files: OwnFile[]
  invoiceCode: string
  invoiceSum: string
}
export const newPhotoRow = (): PhotoRow => ({ files: [], invoiceCode: '', invoiceSum: '' })

interface Form {
  rows: PhotoRow[]
  /** The returned invoices at the time when this draft was begun. */
  after: string
}

const isBlank = ({ files, invoiceCode, invoiceSum }: PhotoRow) => !files.length && !invoiceCode && !invoiceSum

const draftOf = (codes: string[], known?: () => unknown): Draft<Form> =>
  useDraft(
    'jointInvoice',
    codes.toSorted().join(),
    { rows: [newPhotoRow()], after: '' },
    { stands: 'first', known },
  )

/**
 * The draft of the invoices for these settlements. If the user goes back and selects other settlements (`choosing`),
 * the draft goes with him. Otherwise it is reused while at least one settlement is the same. `known` is the server's
 * last answer about them.
 */
export function useJointRows(codes: string[], known?: () => unknown) {
  const draft = draftOf(codes, known)
  const last = useDraft('jointInvoiceLast', '', { codes: [] as string[], choosing: false }).content
  const follows = last.choosing || codes.some((code) => last.codes.includes(code))
  const former = !draft.found && follows && draftOf(last.codes)
  if (former && former.found) {
    Object.assign(draft.content, deepClone(former.content))
    former.done()
  }
  Object.assign(last, { codes, choosing: false })

  let fromBefore = draft.found
  /**
   * Fills the form with returned invoices, so that the user corrects them. It keeps what he has typed since the page
   * was opened.
   */
  function mend(invoices: HandedInvoice[]) {
    const form = draft.content
    const after = JSON.stringify(invoices)
    const typed = !fromBefore && !form.rows.every(isBlank)
    fromBefore = false
    if (!invoices.length || form.after === after) return
    form.after = after
    if (typed) return
    for (const { files } of form.rows) files.forEach(dropFile)
    form.rows = invoices.map(
      ({ fileId, fileName: name, invoiceNo: invoiceCode, invoiceAmount: invoiceSum }) => ({
        files: fileId ? [{ attachCode: fileId, name, url: '' }] : [],
        invoiceCode,
        invoiceSum,
      }),
    )
  }
  return { draft, mend, choosing: () => void (last.choosing = true) }
}
