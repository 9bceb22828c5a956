/*
 * Answers the app's calls about the acceptance files and the bill of an order, and adds the
 * acceptance to the kinds of work that an order consists of. The handlers only translate between
 * the format of the calls and the records; the rules are in the model and the bills. Calls that
 * only read get their order from `orderFor`, while those that change something use `orderToFill`,
 * which also refuses an order that is no longer open. Importing this module also loads the
 * customer's page and the other modules that are imported without a name.
 */
import { WORK } from '../../../src/api/records/states'
import {
  clearAcceptSign,
  getFeedBackVersion,
  getSubmitBefore,
  getUploadInfo,
  submitOrderAccept,
  updatePdf,
  uploadInfo,
  acceptExplainInfo,
} from '../../../src/api/acceptance'
import type { AcceptanceData } from '../../../src/api/records/acceptance'
import { TASK } from '../../../src/api/records/order'
import { KIND } from '../../../src/api/records/sop'
import { on } from '../../on'
import { downloadAddress, storedFiles } from '../files'
import { kind } from '../orders/work'
import { orderFor, workOrdersOf } from '../workorders/model'
import { billFor, clearSign, submit, update } from './bills'
import './customer'
import { EXPLANATIONS } from './explanations'
import { acceptanceOf, byBill, fill, isFilled, itemId, orderToFill } from './model'
import './seed'
import './steps'

export { billSection } from './sections'
export { signBill } from './steps'

kind(KIND.accept, {
  card(order) {
    const { items } = acceptanceOf(order)
    const wanted = items.filter(({ required }) => required)
    // If nothing is required, all items are counted instead. With two optional items and one of
    // them filled, the card says 共2项，已提交1项; with two required ones among five, it counts only
    // those two.
    const counted = wanted.length ? wanted : items
    const taskDes = `共${counted.length}项${wanted.length ? '必填' : ''}，已提交${counted.filter(isFilled).length}项`
    return { taskName: '验收资料', taskTitle: '资料提交', taskDes }
  },
  // Without its acceptance files the engineer can still leave, but the provider can't report the order as finished.
  required(order) {
    if (!acceptanceOf(order).items.some(({ required }) => required)) return []
    // A survey needs them earlier, since nobody can measure again from elsewhere.
    return order.taskType === TASK.survey ? ['list', 'end', 'feedback'] : ['feedback']
  },
  done(order) {
    const { items } = acceptanceOf(order)
    // Without required items `every` is true from the start, so at least one filled item is needed
    // too. Otherwise an untouched order would count as done.
    return items.some(isFilled) && items.every((item) => !item.required || isFilled(item))
  },
})

// The app sends these numbers back with `uploadInfo`, where `fill` compares them. An order for
// which nothing has been stored yet has 1 and 0.
on(getFeedBackVersion, ({ data, user, role }) => {
  const { templateVersion, fileVersion } = acceptanceOf(orderFor(user, data.orderCode, role))
  return { templateVersion, fileVersion }
})

on(getUploadInfo, ({ data, user, role, origin }): AcceptanceData => {
  const order = orderFor(user, data.orderCode, role)
  const record = acceptanceOf(order)
  // The work order only decides about `isOperator`; the list is the same without it. An unknown
  // code gives 0, as does a work order that isn't open or belongs to somebody else.
  const mine = workOrdersOf(order.orderCode).find((work) => work.workOrderCode === data.workOrderCode)
  const named = (code: string) => storedFiles.get(code)?.name ?? '附件'
  return {
    list: record.items.map((item) => ({
      id: itemId(record, item),
      orderCode: order.orderCode,
      feedbackTemplateId: item.template,
      feedbackTemplateType: item.name,
      required: item.required ? '0' : '1',
      contentType: item.contentType,
      isElectronic: item.isElectronic ? 1 : 0,
      fileId: item.files.join(','),
      fileUrls: item.files.map((attachCode) => ({
        attachCode,
        url: origin + downloadAddress(attachCode),
        fileName: named(attachCode),
      })),
      description: item.description,
    })),
    isOperator: mine?.operatorId === user.id && mine.workStatus === WORK.open ? 1 : 0,
    orderAcceptListType: byBill(order) ? '1' : '',
    feedbackDocFileVO: {
      feedbackDicFileInfoVO: {
        fileUrls: record.attachments.map((fileId) => ({ fileId, fileName: named(fileId) })),
      },
    },
  }
})

/** Some callers send empty entries between the codes. */
const codesIn = (text: string) => text.split(',').filter(Boolean)

on(uploadInfo, (call) => {
  const { feedBackList, files, templateVersion, fileVersion } = call.data
  // A missing `fileId` becomes an empty list, and `fill` replaces what was there, so this clears
  // the files of an ordinary item. An item that isn't in the call at all keeps its files.
  const items = feedBackList.map(({ id, fileId, description }) => ({
    id,
    files: codesIn(fileId ?? ''),
    description: description ?? '',
  }))
  // `fill` skips the comparison only for undefined. A null would count as 0 there, and 0 < 1 would
  // refuse the call as outdated.
  const seen = { templateVersion: templateVersion ?? undefined, fileVersion: fileVersion ?? undefined }
  fill(orderToFill(call, files.orderCode), { items, attachments: codesIn(files.fileId) }, seen, call.user)
})

on(acceptExplainInfo, ({ data, user, role }) => {
  // Called only for its check of the order; the result isn't needed, since the kind of work comes
  // with the call.
  orderFor(user, data.taskNo, role)
  const explainInfo = EXPLANATIONS[data.taskType]
  return explainInfo ? [{ taskType: data.taskType, explainInfo }] : []
})

// ---- The bill ----

/** The file code must be at the end, where callers take it from. */
const documentAt = (origin: string, code: string) => `${origin}/api/common/noAuth/download?fileId=${code}`

on(getSubmitBefore, ({ data, user, role, origin }) =>
  billFor(orderFor(user, data.orderCode, role), (code) => origin + downloadAddress(code)),
)

const sent = {
  content: 'jsonList',
} as const

on(
  updatePdf,
  async (call) => {
    const code = await update(orderToFill(call, call.data.orderCode), call.data, call.user)
    return documentAt(call.origin, code)
  },
  { stores: sent },
)

on(submitOrderAccept, (call) => submit(orderToFill(call, call.data.orderCode), call.data, call.user), {
  stores: sent,
})

on(clearAcceptSign, (call) => clearSign(orderToFill(call, call.data.orderCode)))
