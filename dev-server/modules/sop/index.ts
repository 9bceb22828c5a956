/*
 * Answers the app's requests about the steps of an order, their photos and the training record.
 * The handlers check the user's access through the order or work order, leave the rules for
 * changes to ./model, and turn the records into the shape that the app expects. A photo's verdict
 * is fixed when it is added but reported only after the check time, so both the overview of cards
 * and the list of steps get its state from checkOf. Modules such as ./debugging and ./mend are
 * imported only because loading them registers their handlers.
 */
import {
  deleteSopResult,
  getOrderTaskList,
  getSopList,
  notApplicableSopItem,
  readInitial,
  readSopTask,
  saveSopResult,
  trainingRecordInfo,
  trainingRecordSave,
} from '../../../src/api/sop'
import type { SopFile } from '../../../src/api/records/sop'
import { date } from '../../../src/lib/date'
import { on, refuse, type Call } from '../../on'
import { openVisit, visits } from '../attendance/records'
import { storedFiles } from '../files'
import { cardsFor, speedOf } from '../orders/work'
import { orders } from '../orders/model'
import { orderToSee } from '../orders/pool'
import { orderFor, wasThere, workOrderFor, workOrdersOf } from '../workorders/model'
import {
  addResult,
  checkOf,
  markApplicable,
  markNotApplicable,
  removeResult,
  sopItems,
  sopResults,
  stepsOf,
  type SopResult,
} from './model'
import './classic'
import './debugging'
import './mend'
import './overview'
import './pointPages'
import './tasks'
import './seed'
import { saveTraining, trainingOf } from './training'
import { judge } from './verdicts'

export { sendBack } from './mend'
export { addResult } from './model'

function fileOf(result: SopResult): SopFile {
  const check = checkOf(result)
  // Null without a check and 0 while it runs both count as nothing to tell, so the texts stay
  // empty although the verdict is already stored.
  const told = check.initialResult ? result.verdict : null
  return {
    id: result.id,
    moduleFeedbackFile: result.attachCode,
    picCode: result.attachCode,
    ...check,
    questionType: told?.questionType ?? '',
    questionDes: told?.questionDes ?? '',
    handleInformation: told?.handleInformation ?? '',
  }
}

on(getOrderTaskList, ({ data, user, role }) => {
  const order = orderToSee(user, data.orderCode, role)
  const itemList = cardsFor(order, user, role)
  // Photos whose reminder was read are left out here, so they no longer count. In getSopList they
  // keep their state.
  const results = sopResults.filter((one) => one.orderCode === order.orderCode && !one.told)
  // checkOf gives 1 or 0 under these names, which serves as the filter. The counts below are the
  // lengths of the same lists, so both agree.
  const ids = (which: 'retakeNum' | 'waitReviewNum') =>
    results.filter((one) => checkOf(one)[which]).map((one) => one.id)
  const retakeList = ids('retakeNum')
  const waitReviewList = ids('waitReviewNum')
  const signed = visits.filter((one) => one.orderCode === order.orderCode)
  // With a work order in the request only that one counts, otherwise all work orders of the order.
  const mine = data.workOrderCode
    ? [String(data.workOrderCode)]
    : workOrdersOf(order.orderCode).map((w) => w.workOrderCode)
  // For type 1, `haveSign` means that this user has an open visit right now. For other types a
  // visit by anyone, even a finished one, is enough.
  return {
    speed: speedOf(order, itemList),
    haveSign: Number(data.type) === 1 ? mine.some((code) => openVisit(code, user.id)) : signed.length > 0,
    hasSignList: signed.length > 0,
    itemList,
    aiQualityState: order.checksPhotos,
    retakeNum: retakeList.length,
    waitReviewNum: waitReviewList.length,
    retakeList,
    waitReviewList,
  }
})

on(getSopList, ({ data, user, role }) => {
  const order = orderToSee(user, data.taskNo, role)
  // A missing feedbackType and an empty one differ: the first leaves out the acceptance files, the
  // second asks for them together with the rectification steps.
  return stepsOf(order.orderCode, data.feedbackType, data.orderPointId).map((task) => ({
    id: task.id,
    templateTaskName: task.name,
    orderPointId: task.pointId,
    itemList: task.items.map((item) => ({
      id: item.id,
      itemName: item.name,
      itemExplain: item.explain,
      picRequired: item.samples.join(';'),
      imageFeedbackState: item.evidence,
      feedbackRequiredFlag: item.required ? '1' : '0',
      notApplicableFlag: item.notApplicable ? '1' : '0',
      ...(item.notApplicable && {
        notApplicableReason: item.notApplicable.reason,
        notApplicableRemark: item.notApplicable.remark,
        notApplicableUserName: item.notApplicable.userName,
        notApplicableTime: date(item.notApplicable.time, 'yyyy-MM-dd hh:mm'),
      }),
      fileList: item.results.map(fileOf),
    })),
  }))
})

/** Only people of the step's order can change its photos. */
function checkItem({ user, role }: Pick<Call, 'user' | 'role'>, itemId: unknown) {
  const item = sopItems.get(String(itemId)) ?? refuse('该工序已不存在')
  orderFor(user, item.orderCode, role)
}

on(saveSopResult, (call) => {
  const { itemId, attachCode } = call.data
  // Photos may arrive long after they were taken, so it is enough that the user was at the site.
  if (!wasThere(sopItems.get(String(itemId))?.orderCode ?? '', call.user.id)) checkItem(call, itemId)
  // Checked before anything is added, so that no result refers to a file that isn't stored.
  if (!storedFiles.get(attachCode)) refuse('照片文件不存在，请重新上传')
  // Sending the same photo for the same step again returns the earlier result with its first
  // verdict, so the app can repeat a failed upload. `judge` is called only for a new photo of an
  // order with photo checks, and not for films.
  return fileOf(addResult(String(itemId), String(attachCode), call.user.id, judge).result)
})

on(deleteSopResult, (call) => {
  const result = sopResults.get(call.data.id)
  // Deleting a photo that is already gone succeeds, so a repeated request does no harm.
  if (!result) return
  checkItem(call, result.itemId)
  removeResult(result.id)
})

on(notApplicableSopItem, (call) => {
  const { data, user } = call
  checkItem(call, data.itemId)
  // Marking deletes the photos of the step, and taking the mark back doesn't restore them. Both
  // are refused once the order can't be edited any more.
  if (data.notApplicableFlag === '1')
    markNotApplicable(data.itemId, data.notApplicableReason, data.notApplicableRemark ?? '', user.name)
  else markApplicable(data.itemId)
})

/** The user has read the reminder. The photos stay marked until they are taken again. */
on(readInitial, (call) => {
  for (const id of call.data.idList ?? []) {
    // Photos deleted in the meantime are skipped, so the other reminders can still be marked as
    // read.
    const result = sopResults.get(id)
    if (!result) continue
    checkItem(call, result.itemId)
    result.told = true
  }
})

// Nothing is stored; the call only checks that the order is one of the user's.
on(readSopTask, ({ data, user, role }) => {
  orderFor(user, data.taskNo, role)
})

// The record belongs to the task number and the user together, so each person has their own
// progress.
on(trainingRecordInfo, ({ data, user }) => trainingOf(String(data.taskNo), user.id))

on(trainingRecordSave, ({ data, user, role }) => {
  // Engineers watch the briefing for their work order, administrators for the service order.
  if (orders.get(data.taskNo)) orderFor(user, data.taskNo, role)
  else workOrderFor(user, data.taskNo, role)
  saveTraining(String(data.taskNo), user.id, Number(data.playTime), String(data.playFinish) === '1')
})
