import type { SiteProblem } from '@/api/records/resident'

/** The colour of a problem's state; undefined for the default one. */
export const kindOfState = ({ problemState }: Pick<SiteProblem, 'problemState'>) =>
  ({ 待签收: 'success', 处理中: 'danger', 待确认: 'primary' } as const)[problemState] ?? 'plain'

export const PRODUCT_TYPES = [
  { value: '01', label: '软件平台' },
  { value: '02', label: '硬件产品' },
]
