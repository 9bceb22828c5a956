interface Opened {
  fromPage?: string
  /** The work order on which he has to sign in first; nothing else keeps its evidence closed. */
  signs?: string
  /** "true": the order is still being worked on. */
  runs?: string
}

/** Why nothing can be added to an order's steps, for who may expect it. `ended`: his own work order has. */
export function waitsFor({ fromPage, signs, runs }: Opened, ended: boolean): string {
  if (runs !== 'true') return ''
  if (fromPage === 'service') return '由工程师在工单中上传'
  if (!ended) return '请先签到，签到后可以上传'
  return signs ? '工单已完成，需要补拍的由管理员在服务单中上传' : ''
}
