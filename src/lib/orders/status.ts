/** By state: the name in lists, the name in details, and whether the order's deadline still counts. */
const serviceOrder: Record<number, [list: string, detail: string, running: boolean]> = {
  10: ['待上门', '待上门', true],
  20: ['待指派', '待指派', true],
  30: ['待签收', '待签收', true],
  40: ['待反馈', '待反馈', true],
  50: ['待派工', '待派工', true],
  60: ['待验收', '待分公司验收', true],
  70: ['待验收', '待总部验收', false],
  80: ['待结算', '待结算', false],
  81: ['待审核', '待分公司审核', false],
  83: ['待审核', '待总部审核', false],
  85: ['待审核', '待总部经理审核', false],
  90: ['执行中', '执行中', true],
  91: ['待开票', '待开票', false],
  92: ['待审核', '待开票审核', false],
  94: ['待返利', '待返利', false],
  96: ['待付款', '待付款', false],
  100: ['已作废', '已作废', false],
  120: ['已完成', '已完成', false],
}

// Only numbers are states: a code that comes as text has another meaning and no name.
const find = <T>(names: Record<number, T>, code: unknown): T | undefined =>
  typeof code === 'number' ? names[code] : undefined

export const orderStatusTrans = (code: unknown) => find(serviceOrder, code)?.[0]
export const orderDetailStatusTrans = (code: unknown) => find(serviceOrder, code)?.[1]
export const isOrderStatusProcessed = (code: unknown) => find(serviceOrder, code)?.[2] ?? true

export const auditingStatusTrans = (code: unknown) =>
  find({ 10: '草稿', 20: '审核通过', 30: '作废', 40: '待审核' }, code)
