import type { QuotationRow, QuotedKind } from '@/api/records/quote'
import { useDraft } from '@/session'

/** The row that is being changed: what was typed stays until it is saved or given up. */
export interface OpenRow {
  open: boolean
  /** Of which part and list. */
  solution: string
  kind: QuotedKind
  /** As it was when the change began. */
  before: QuotationRow | null
  row: QuotationRow | null
}

export function useOpenRow(taskNo: string) {
  const blank: OpenRow = { open: false, solution: '', kind: '1', before: null, row: null }
  const draft = useDraft('quotationRow', taskNo, blank, { merges: true })
  const opened = draft.content

  function edit(solution: string, kind: QuotedKind, row: QuotationRow) {
    const goesOn = opened.row?.id === row.id
    if (!goesOn) Object.assign(opened, { solution, kind, before: { ...row }, row: { ...row } })
    opened.open = true
  }
  /** Answers what was changed, and begins anew. */
  function take() {
    const { solution, kind, before, row } = opened
    Object.assign(opened, { open: false, before: null, row: null })
    return { solution, kind, before: { ...before! }, row: { ...row! } }
  }
  return { opened, edit, take }
}
