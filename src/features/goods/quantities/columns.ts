import type { QuantityList } from '@/api/records/quantity'
import type { Column } from '@/ui/columns'

const column = (fieldName: string, fieldDesc: string, width: number, more: Partial<Column> = {}): Column => ({
  fieldName,
  fieldDesc,
  width,
  ...more,
})
const slot = { fieldType: 'slot' } as const

const SERVICE = [
  column('thirdLevel', '服务项', 112, { fixed: 'left' }),
  column('brand', '品牌', 54),
  column('standard', '规格', 88),
  column('unit', '单位', 46),
  column('estimatedAmount', '预计数量', 72),
]
const TAX = column('taxRate', '税率', 48)
const PRICE = [column('unitPrice', '单价(元)', 72, slot)]
const TOTAL = column('total', '实际总计', 76, slot)
/** The column to fill in is fixed, so that it stays visible. */
const AMOUNT = column('actualAmount', '实际数量', 80, { ...slot, fixed: 'right' })
const NOTE = column('supplierNote', '添加备注', 120, slot)

/** The provider's columns in portrait format. Only some contracts have their own tax rate. */
export const providerColumns = ({ taskName, serviceTypeName }: Partial<QuantityList> = {}): Column[] => [
  ...SERVICE,
  AMOUNT,
  ...PRICE,
  ...(['安装', '维护'].includes(taskName ?? '') && serviceTypeName === '框架型' ? [TAX] : []),
  TOTAL,
  NOTE,
]

export const engineerColumns: Column[] = [...SERVICE, AMOUNT, TAX, NOTE]

/** With input fields in the table. In landscape format all columns fit on the screen. */
export const sidewaysColumns: Column[] = [
  ...SERVICE,
  column('actualAmount', '实际数量', 80, slot),
  ...PRICE,
  TAX,
  TOTAL,
  column('supplierNote', '添加备注', 108, slot),
]
