import { profitOf, taxOf } from '@/lib/quoted'

export interface Rate {
  title: string
  /** The name of the rate. */
  name: string
  /** The title of the dialog. */
  dialog: string
  /** The label of the amount in the dialog. */
  told: string
  amountOf: (cost: number, rate: unknown) => number
  /** The allowed values in percent; without them the user types one. */
  options?: { value: string; label: string }[]
}

/** The rates that are added to the cost. */
export const RATES = {
  profitRate: {
    title: '利润项',
    name: '利润率',
    dialog: '请选择项目利润率',
    told: '项目利润(￥)',
    amountOf: profitOf,
  },
  taxRate: {
    title: '开票税率',
    name: '开票税率',
    dialog: '请选择开票税率',
    told: '开票税额(￥)',
    amountOf: taxOf,
    options: [
      { value: '0', label: '0%-无法开具专票' },
      { value: '6', label: '6%-技术服务费' },
      { value: '9', label: '9%-建筑服务安装费' },
    ],
  },
} satisfies Record<string, Rate>
export type RateName = keyof typeof RATES
