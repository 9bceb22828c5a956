import type { Family, Reply } from './endpoint'

type Body = Omit<Reply, 'ok' | 'data'>

const present = (value: unknown) => value !== undefined && value !== null && value !== ''
/** The maker's server writes three zeros, the mall five. */
const fine = ['000', '00000']
const refusedByCode = ({ code }: Body) => present(code) && !fine.includes(String(code))
const refusedByStatus = ({ status }: Body) => present(status) && Number(status) !== 0

/** Whether an answer means success, by the way in which its endpoint says so. */
export function succeeded(body: Body, family: Family): boolean {
  if (family === 'status') return present(body.status) && !refusedByStatus(body)
  if (family === 'code') return present(body.code) && !refusedByCode(body)
  if (family === 'success') return body.success === true
  return !refusedByCode(body) && !refusedByStatus(body) && body.success !== false
}

/** Refusals for which the page that asked has a dialog of its own: the paused grab pool, a project without a check. */
const ownDialog = ['888', '013']

/** What the user reads about an answer; nothing when all went well. */
export function complaintOf(body: Body, ok: boolean): string {
  if (ownDialog.includes(String(body.code))) return ''
  if (ok && !refusedByCode(body) && !refusedByStatus(body)) return ''
  return body.message || body.msg || '请求失败'
}
