/*
 * Holds the codes for how a contract is signed, and turns contract types into labels.
 */
import type { Contract } from '@/api/records/finance'

/** The values of `signType`: how a contract is signed. */
export const ELECTRONIC = 20
export const PAPER = 10

const TYPES = new Map<unknown, string>([
  [10, '服务合作框架协议（WTP）'],
  [20, '产品服务外包'],
  [30, '项目服务外包'],
  [40, '产品问题外包'],
  [50, '行业用户外包'],
  [60, '维修服务外包'],
  [70, '服务合作框架协议'],
  [80, '标准技术服务外包'],
  [90, '汽车电子业务外包'],
])
/**
 * The map compares without conversion: 10 finds its label, while "10" or an unlisted type gives an
 * empty text.
 */
export const typeOf = ({ contractType }: Pick<Contract, 'contractType'>): string =>
  TYPES.get(contractType) ?? ''
