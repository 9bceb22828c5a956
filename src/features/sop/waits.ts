/** Why photos can't be added to an order's steps yet. */
interface Opened {
  fromPage?: string
  /** The work order on which the user must sign in before he can add photos; empty if signing in wouldn't help. */
  signs?: string
  /** "true": the order is still in progress. */
  runs?: string
}

/**
 * Why no photos can be added to an order's steps; empty if the user doesn't expect to do that here. `ended`: his own
 * work order has ended.
 */
export function waitsFor({ fromPage, signs, runs }: Opened, ended: boolean): string {
  if (runs !== 'true') return ''
  if (fromPage === 'service') return '由工程师在工单中上传'
  if (!ended) return '请先签到，签到后可以上传'
  return signs ? '工单已完成，需要补拍的由管理员在服务单中上传' : ''
}
