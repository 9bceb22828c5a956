import { isOfProject, BUSINESS } from '@/api/records/order'
import { collectionCheckSerialNum } from '@/api/materials'
import {
  newserialnum,
  orderserialnumber,
  checkSerialNum,
  serialNumberAdd,
  verifyProductSapRepeat,
} from '@/api/goods'
import type { NewOrderSerial, ScannedProduct } from '@/api/records/product'
import { piecesOf } from '@/lib/label'
import { showOnlyText } from '@/platform/feedback'
import { session } from '@/session'

/** The serial number in a scanned text: the fourth part of a label, or the first if there are fewer. */
export function serialIn(label: string): string {
  const pieces = piecesOf(label)
  return (pieces[3] ?? pieces[0] ?? '').trim()
}

export interface Scanning {
  businessCategoryCode: string
  networkNo: string
  orderCode: string
  collectionId: string
}

/** Checks a serial number by the rules of its kind of order, and registers the product. Undefined if it was refused. */
export async function scanned(
  { businessCategoryCode, networkNo, orderCode, collectionId }: Scanning,
  serial: string,
): Promise<ScannedProduct | undefined> {
  const ofSite = { productSerialNum: serial, networkNo, scanUser: session.user.name }
  if (isOfProject(businessCategoryCode)) return (await checkSerialNum(ofSite)).data ?? undefined
  if (businessCategoryCode === '40')
    return (await collectionCheckSerialNum({ ...ofSite, collectionId })).data ?? undefined

  const ofProduct = Number(businessCategoryCode) === BUSINESS.product
  const known = ofProduct
    ? await verifyProductSapRepeat({ serialNumber: serial })
    : await newserialnum({ serialNumber: serial, orderCode })
  if (!known.ok) return undefined
  const { productName, productModel, ...answer } = known.data
  if (!('valided' in answer ? answer.valided : answer.isValid)) {
    showOnlyText('该序列号不存在，如有疑问请联系澜图技术人员', 3)
    return undefined
  }
  const added: NewOrderSerial = { itemSerial: serial, itemType: '1', orderCode, productModel, productName }
  const { ok, message } = await (ofProduct ? serialNumberAdd : orderserialnumber)(added)
  if (!ok) return undefined
  if (message) showOnlyText(message, 3)
  return { productSerialNum: serial, productName, productModel, writeOffState: '成功' }
}

/** Two labels: how the product matches the site's list, and who made it. */
export function standing({
  qvxFlag,
  scanState,
  writeOffState,
}: ScannedProduct): [state: string, maker: string] {
  if (writeOffState) return [writeOffState, '澜图']
  if (qvxFlag !== '1') return ['非澜图产品', '-']
  return [{ '01': '清单产品', '02': '非清单产品' }[scanState ?? ''] ?? '', '澜图']
}
