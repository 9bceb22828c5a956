/*
 * Builds sample data: the rows of a quantity list and the product kinds of a large site. Both are
 * calculated from the index alone, so the same arguments give the same rows and codes. Services
 * repeat for each part of the building, and product families are expanded into models.
 */
import type { Quantities, Quantity } from './quantities'
import type { Material } from './library'
import { MAKER } from './library'

type Service = [
  category: string,
  service: string,
  brand: string,
  standard: string,
  unit: string,
  price: number,
]

const SERVICES: Service[] = [
  ['设备安装', '枪式摄像机安装', MAKER, 'LT-C420', '台', 65],
  ['设备安装', '半球摄像机安装', MAKER, 'LT-D210', '台', 55],
  ['设备安装', '球形摄像机安装（含支架、避雷器及电源箱）', MAKER, 'LT-Q836', '台', 180],
  ['设备安装', '网络录像机安装', MAKER, 'LT-N32', '台', 120],
  ['设备安装', '硬盘安装及格式化', '', '监控级 4TB', '块', 15],
  ['设备安装', '交换机上架', MAKER, 'LT-S108P', '台', 45],
  ['布线', '超五类网线敷设', '', 'CAT5e', '米', 2.35],
  ['布线', '电源线敷设', '', 'RVV 2×1.0', '米', 1.8],
  ['布线', 'PVC 线管敷设', '', 'φ20', '米', 4.5],
  ['布线', '金属桥架安装', '', '100×50', '米', 38],
  ['布线', '光纤熔接', '', '单模', '芯', 22.5],
  ['辅助施工', '登高车使用', '', '4 至 8 米', '台班', 650],
  ['辅助施工', '墙体开孔及封堵', '', 'φ50 以内', '个', 25],
  ['调试', '单点调试及录像核对', '', '', '点', 12],
  ['调试', '平台接入', '', '', '点', 8],
]

const PLACES = ['一层', '二层', '三层', '四层', '地下一层', '地下二层', '屋顶', '外围', '连廊', '设备间']
/**
 * Matches SERVICES position by position, so a new service needs its quantity at the same place
 * here.
 */
const PLANNED = [6, 4, 1, 1, 4, 2, 305, 120, 60, 12.5, 24, 0.5, 8, 11, 11]

/** Sample rows for the parts of a building. Every seventh quantity is fixed. */
const quantityRows = (orderCode: string, count: number): Quantity[] =>
  Array.from({ length: count }, (_, index) => {
    const [category, service, brand, standard, unit, price] = SERVICES[index % SERVICES.length]!
    const part = Math.floor(index / SERVICES.length)
    // After ten places the names start again with a number: part 10, from row index 150, is “一层（11
    // 区）”. Without it, its rows would fall into the group of part 0.
    const area = PLACES[part % PLACES.length]! + (part < PLACES.length ? '' : `（${part + 1} 区）`)
    const planned = PLANNED[index % SERVICES.length]!
    // Indexes 3, 10, 17 and so on are fixed. They start with the planned quantity as done, since
    // submitting leaves the quantity of a locked row as it is.
    const locked = index % 7 === 3
    // The id must stay the order code, a hyphen and digits: submitting cuts off the last part to
    // find the order.
    return {
      id: `${orderCode}-${index + 1}`,
      solution: `${area}视频监控`,
      category,
      service,
      brand,
      standard,
      unit,
      planned,
      done: locked ? String(planned) : '0',
      price,
      taxRate: '9%',
      locked,
      makerNote: index % 5 === 2 ? '按现场实际点位计量，超出部分需附签证单。' : '',
      note: '',
    }
  })

/**
 * The extra fields come last and replace the defaults, even the generated rows.
 */
export const quantitiesOf = (orderCode: string, count = 15, more: Partial<Quantities> = {}): Quantities => ({
  orderCode,
  serviceTypeName: '框架型',
  isNewQuota: false,
  required: ['end', 'feedback'],
  sent: false,
  rows: quantityRows(orderCode, count),
  ...more,
})

/** The products for a large site: forty kinds. */
const FAMILIES: [start: string, name: string, count: number][] = [
  ['LT-C4', '枪式摄像机', 10],
  ['LT-D2', '半球摄像机', 8],
  ['LT-Q8', '球形摄像机', 5],
  ['LT-N3', '网络录像机', 4],
  ['LT-S1', '供电交换机', 6],
  ['LT-G5', '门禁控制器', 4],
  ['LT-H9', '拾音器', 3],
]
const LENSES = [
  '2.8mm',
  '4mm',
  '6mm',
  '8mm',
  '12mm',
  '2.7-13.5mm 电动变焦',
  '4mm 全彩',
  '6mm 全彩',
  '4mm 防爆',
]

/**
 * The family digit and the steps of 7 keep the codes distinct, which matters because scans find
 * their delivery by this code. Family 1, index 2 gives 321000114 and LT-D224. The tenth model of
 * family 0 starts again with the first of the nine lenses.
 */
export const largeSite: Material[] = FAMILIES.flatMap(([start, name, count], family) =>
  Array.from({ length: count }, (_, index) => ({
    sapCode: `32${family}000${100 + index * 7}`,
    productModel: `${start}${20 + index * 2}`,
    productName:
      family < 3 ? `${name} ${LENSES[index % LENSES.length]}` : `${name}${index ? ` ${index + 1}型` : ''}`,
    factory: MAKER,
  })),
)
