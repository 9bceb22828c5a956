/*
 * Sends the report of a product problem: first the lookup of the serial number if it was put off,
 * then the pictures, and last the report with their codes. A failed lookup or a missing name or
 * model ends the attempt before the pictures are sent.
 */
import { fileUpload } from '@/api/files'
import { problemSubmit, serialNumPro } from '@/api/goods'
import type { NewProductProblem } from '@/api/records/product'
import { dropFile, picturesTo, sendNow, type OwnFile } from '@/features/media'
import type { ReportKind } from '@/features/order'
import type { FoundSerial } from './problems'

/** The content of the form that reports a problem with a product. */
export interface ProblemForm {
  productType: number
  /** What the product library knows about the serial number. */
  found: FoundSerial
  /** The user's own words for what the library doesn't know. */
  productName: string
  productModel: string
  reason: { value: string; label: string }
  description: string
  pictures: OwnFile[]
}

export const sendPicture = picturesTo(fileUpload)

export default {
  async send({ form, request }, options) {
    const { found } = form
    if (found.later) {
      const { ok, data, message } = await serialNumPro({ serialNumber: found.itemSerial }, { quiet: true })
      if (!ok) return { ok, data, message }
      const { productName = '', productModel = '' } = data ?? {}
      // Changes the form itself, so that another attempt with the same form skips the lookup.
      Object.assign(found, { productName, productModel, later: false })
    }
    // The library's answer goes before the user's words. Without a serial number those words are
    // ignored, and the check below accepts empty values.
    const productName = found.productName || (found.itemSerial && form.productName.trim())
    const productModel = found.productModel || (found.itemSerial && form.productModel.trim())
    if (found.itemSerial && !(productName && productModel))
      return { ok: false, data: undefined, message: '产品库里没有这个序列号，请补充产品型号和名称' }
    // Has to come before `problem` is built, which reads the `attachCode` of each picture.
    await sendNow(form.pictures, sendPicture)
    // A model typed by the user still gives `itemSerialType` "2"; only one from the library gives
    // "1".
    const problem: NewProductProblem = {
      ...request,
      productName,
      productModel,
      itemSerialType: found.productModel ? '1' : '2',
      pictureList: form.pictures.map(({ attachCode }) => attachCode),
    }
    return problemSubmit(problem, options)
  },
  sent: ({ form }) => form.pictures.forEach(dropFile),
} satisfies ReportKind<
  ProblemForm,
  Omit<NewProductProblem, 'productName' | 'productModel' | 'itemSerialType' | 'pictureList'>
>
