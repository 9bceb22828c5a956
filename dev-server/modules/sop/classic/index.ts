/*
 * Connects the endpoints of the classic steps to the functions in the model. A request first
 * passes a check of the user's access to the order, and for some endpoints to the work order too;
 * then the step is looked up within that order, and the model reads or changes its answers. Saving
 * differs from the rest: its codes and entries arrive in one encoded text, which has to be decoded
 * before access can be checked.
 */
import { WORK } from '../../../../src/api/records/states'
import {
  getOrderConfig,
  getOrderFeedback,
  getOrderFeedbackOgm,
  getConfigTask,
  getProgress,
  taskRead,
  taskSave,
} from '../../../../src/api/sop'
import {
  isWork,
  STEP,
  FILLED,
  type StepEntry,
  type StepPayload,
} from '../../../../src/api/records/classicSop'
import { decodeStep } from '../../../../src/lib/stepCodec'
import { convertFields, type Fields } from '../../../convert'
import { on, refuse, type Call } from '../../../on'
import { orderToSee } from '../../orders/pool'
import { orderFor, orderOf, wasThere, workOrderFor, workOrders } from '../../workorders/model'
import { checkEditable } from '../model'
import {
  classicSteps,
  contentOf,
  feedbackOf,
  fillCheck,
  fillWork,
  finishReading,
  progressOf,
  read,
  stepFor,
  templateOf,
} from './model'
import './seed'

on(getOrderConfig, ({ data, user, role }) => ({
  templateTasks: classicSteps(orderToSee(user, data.orderCode, role)).map(templateOf),
}))

type Asked = Pick<Call<{ orderCode: string; workOrderCode: string }>, 'data' | 'user' | 'role'>

/** Finds a work order with its service order, if the user belongs to it. */
function workFor({ data, user, role }: Asked) {
  const order = orderFor(user, data.orderCode, role)
  const work = workOrderFor(user, data.workOrderCode, role)
  // The two lookups above don't know of each other. Without this comparison, a user with two
  // orders could combine the steps of one with the work order of the other.
  if (work.orderCode !== order.orderCode) refuse('工单不属于该订单')
  return { order, work }
}

on(getConfigTask, (call) => {
  const { order, work } = workFor(call)
  return contentOf(stepFor(order, call.data.taskId), call.origin, work.workOrderCode)
})

// Without a work order, progress counts the newest answer to each step, whichever work order it
// was given in.
on(getProgress, ({ data, user, role }) =>
  progressOf(orderFor(user, data.orderCode, role), data.workOrderCode || undefined),
)

/** Steps can be changed while the work order is open, after somebody has signed in. */
function workToFill(call: Asked) {
  const { order, work } = workFor(call)
  if (work.workStatus !== WORK.open) refuse('工单已完成，不能再修改')
  checkEditable(order.orderCode)
  return { order, work }
}

/** Whoever was at the site can still submit his steps after the work order has ended, or after he has left its team. */
function workToTell(call: Asked) {
  const { orderCode, workOrderCode } = call.data
  // Both codes must belong together, as in `workFor`, which this way around the status checks
  // doesn't call.
  const work = workOrders.find((one) => one.workOrderCode === workOrderCode && one.orderCode === orderCode)
  // Somebody who wasn't at the site isn't refused at once but goes through the ordinary checks,
  // which can still admit him.
  return work && wasThere(orderCode, call.user.id) ? { order: orderOf(work), work } : workToFill(call)
}

on(taskRead, (call) => {
  const { order, work } = workToFill(call)
  read(stepFor(order, call.data.templateTaskId), work, call.data.readTypeId)
})

const entry: Fields = { operateType: 'number', 'value?': 'text', 'fileList?': [{ uid: 'text' }] }
/**
 * Describes the decoded text, which is unknown data until `convertFields` has gone over it. The
 * lists are optional because a step fills at most one of them.
 */
const PAYLOAD: Fields = {
  workOrderCode: 'text',
  orderCode: 'text',
  templateTaskId: 'text',
  feedbackOperateType: 'number',
  'implementTypeFeedbackDetailDTOList?': [{ implementTypeDetailDTOList: [entry] }],
  'improveTypeFeedbackDetailDTOList?': [{ improveTypeDetailDTOList: [entry] }],
  'checkTypeFeedbackDetailDTOList?': [{ 'optionStatus?': 'flag' }],
}

function payloadIn(text: string): StepPayload {
  let given: unknown
  try {
    given = decodeStep(text)
  } catch {
    // Text that can't be decoded gets a readable refusal in place of the decoder's own error.
    refuse('提交的内容无法读取')
  }
  // `typeof null` is "object", so null needs the first test.
  if (!given || typeof given !== 'object') refuse('提交的内容无法读取')
  return convertFields(PAYLOAD, given) as StepPayload
}

on(taskSave, (call) => {
  const data = payloadIn(call.data.encryptJson)
  // Puts the decoded data in place of the call's own, because `workToTell` needs the codes that
  // are inside the text.
  const { order, work } = workToTell({ ...call, data })
  const step = stepFor(order, data.templateTaskId)
  const handedIn = data.feedbackOperateType === 1
  if (isWork(step.type)) {
    // Work and improvement steps differ only in the names of their lists. Looking the names up by
    // type lets both take the same path.
    const { details, entries } = FILLED[step.type]
    const options = (data[details] ?? []) as unknown as Record<string, StepEntry[]>[]
    fillWork(
      step,
      work,
      options.map((option) => option[entries]!),
      handedIn,
    )
  } else if (step.type === STEP.check)
    fillCheck(step, work, data.checkTypeFeedbackDetailDTOList ?? [], handedIn)
  else if (handedIn) finishReading(step, work)
})

// Both endpoints give the same record.
for (const endpoint of [getOrderFeedback, getOrderFeedbackOgm])
  on(endpoint, ({ data, user, role, origin }) => feedbackOf(orderFor(user, data.orderCode, role), origin))
