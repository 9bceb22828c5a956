const COLOURS = {
  待签收: 'primary',
  待预约: 'warning',
  待派工: 'warning',
  待上门: 'primary',
  待执行: 'primary',
  执行中: 'success',
  待反馈: 'warning',
  整改中: 'danger',
  待结算: 'warning',
} as const

/** How the tag of an order's state looks, in lists and on its page: what is over, or waits for others, is plain. */
export const colourOf = (state: string): (typeof COLOURS)[keyof typeof COLOURS] | 'plain' =>
  COLOURS[state as keyof typeof COLOURS] ?? 'plain'
