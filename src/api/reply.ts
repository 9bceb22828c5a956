import type { Family, Reply } from './endpoint'

type Body = Omit<Reply, 'ok' | 'data'>

const present = (value: unknown) => value !== undefined && value !== null && value !== ''
/** The codes of success: three zeros from the maker's server, five from the mall. */
const fine = ['000', '00000']
const refusedByCode = ({ code }: Body) => present(code) && !fine.includes(String(code))
const refusedByStatus = ({ status }: Body) => present(status) && Number(status) !== 0

/** Whether an answer reports success, by its endpoint's family. */
export function succeeded(body: Body, family: Family): boolean {
  if (family === 'status') return present(body.status) && !refusedByStatus(body)
  if (family === 'code') return present(body.code) && !refusedByCode(body)
  if (family === 'success') return body.success === true
  return !refusedByCode(body) && !refusedByStatus(body) && body.success !== false
}

/** Codes of refusals for which the page shows a dialog of its own: the paused grab pool, a project without a check. */
const ownDialog = ['888', '013']

/** The message that the user reads about a refused answer; "" when there is none. */
export function complaintOf(body: Body, ok: boolean): string {
  if (ownDialog.includes(String(body.code))) return ''
  if (ok && !refusedByCode(body) && !refusedByStatus(body)) return ''
  return body.message || body.msg || '请求失败'
}
