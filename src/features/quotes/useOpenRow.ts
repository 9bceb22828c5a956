import type { QuotationRow, QuotedKind } from '@/api/records/quote'
import { useDraft } from '@/session'

/** The row that is being changed. It is a draft, so it survives a restart until the user saves or discards it. */
export interface OpenRow {
  open: boolean
  /** The id of the solution that contains the row. */
  solution: string
  kind: QuotedKind
  /** The row at the start of the change. */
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
  /** Closes the form and answers its row. */
  function take() {
    const { solution, kind, before, row } = opened
    Object.assign(opened, { open: false, before: null, row: null })
    return { solution, kind, before: { ...before! }, row: { ...row! } }
  }
  return { opened, edit, take }
}
