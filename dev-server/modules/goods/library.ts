/** The maker's products, and the serial numbers of all devices. */
import type { SoldProduct } from '../../../src/api/records/repair'
import { seed } from '../../scenarios'
import { collection } from '../../store'

export const MAKER = '澜图'
/** The maker's brand for private customers. */
const AT_HOME = '晨岚'

/** A kind of product. */
export interface Material {
  sapCode: string
  productName: string
  productModel: string
  factory: string
}

/** A single device with its serial number. */
export interface Sold extends Material {
  serialNo: string
  /** The site to which the maker has delivered it. */
  sentTo?: string
}

/** All serial numbers that the maker knows, including some of other manufacturers. */
export const library = collection<Sold>('library', 'serialNo')

export const isOurs = ({ factory }: Material) => factory === MAKER || factory === AT_HOME

/** The product in the form for repair requests. */
export const soldAs = ({ productModel, productName, sapCode, factory }: Material): SoldProduct => ({
  CPTYP: factory === AT_HOME ? 'QJ' : 'LT',
  maktx: `${productModel} ${productName}`,
  matnr: sapCode,
})

type Line = [sapCode: string, productModel: string, productName: string, factory?: string]

const materials = (...lines: Line[]): Material[] =>
  lines.map(([sapCode, productModel, productName, factory = MAKER]) => ({
    sapCode,
    productModel,
    productName,
    factory,
  }))

/** Products that are used at every site. */
export const USUAL = materials(
  ['311000420', 'LT-C420', '枪式摄像机 4MP'],
  ['311000210', 'LT-D210', '半球摄像机 2MP'],
  ['312000032', 'LT-N32', '网络录像机 32路'],
  ['313000108', 'LT-S108P', '八口供电交换机（含工业级导轨电源适配器）'],
  ['391000006', '晨岚 C6', '家用摄像机', AT_HOME],
)

export const OTHERS = materials(
  ['', 'YX-200', '人体感应探测器', '云岫电子'],
  ['', 'KB-08', '控制键盘', '屿石科技'],
)

seed('library', [], () => {
  USUAL.forEach((material, kind) => {
    for (let number = 1; number <= (isOurs(material) && kind < 4 ? 5 : 1); number++)
      library.add({ ...material, serialNo: `LT26${kind + 1}${1000 + number * 37}` })
  })
  OTHERS.forEach((material, kind) => library.add({ ...material, serialNo: `YX8800${kind + 1}517` }))
})
