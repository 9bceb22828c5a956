import { isOurs, MAKER, USUAL, type Material } from '../goods/library'
import { largeSite } from '../goods/samples'

/** Night-vision cameras, in several variants. */
const DARK = ['2.8mm', '4mm', '6mm', '8mm', '12mm'].flatMap((lens, row) =>
  ['枪式摄像机', '半球摄像机', '球形摄像机', '枪式摄像机 双目'].map((name, kind) => ({
    sapCode: `329000${100 + row * 4 + kind}`,
    productModel: `LT-B${5 + kind}${row * 2}0`,
    productName: `${name} 黑光级超低照度 ${lens}`,
    factory: MAKER,
  })),
)

const usual = USUAL.filter(isOurs).slice(0, 4)
/** The products in the warehouses: about sixty models. */
export const RANGE: Material[] = [
  ...usual,
  ...largeSite.filter((one) => usual.every(({ productModel }) => productModel !== one.productModel)),
  ...DARK,
]

const models = new Map(RANGE.map((one) => [one.sapCode, one]))
export const modelOf = (materialNo: string): Material | undefined => models.get(materialNo)

/** The kind of product, which several models share. */
export const groupOf = ({ productName }: Material): string => productName.split(' ')[0]!
