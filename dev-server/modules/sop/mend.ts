import { rectifyExplain } from '../../../src/api/sop'
import { TASK } from '../../../src/api/records/order'
import { FEEDBACK, KIND } from '../../../src/api/records/sop'
import { date } from '../../../src/lib/date'
import { on, refuse } from '../../on'
import { collection } from '../../store'
import { downloadAddress, storedFiles } from '../files'
import { orders, type Order } from '../orders/model'
import { whenMoved } from '../orders/moves'
import { kind } from '../orders/work'
import { orderRectification } from '../workorders/life'
import { orderFor, type WorkOrder } from '../workorders/model'
import { hasAnswer, addSteps, sopItems, stepsOf, type SopResult, type StepPlan, type Steps } from './model'
import { points } from './points'

/**
 * Why a step must be rectified: the photos that were submitted, and which of them were refused. The id is that of the
 * new step.
 */
interface Mending {
  id: string
  opinion: string
  results: { attachCode: string; refused: boolean; reason: string }[]
  mark: Steps['items'][number]['notApplicable']
  /** The id of the original step. */
  itemId: string
}

const mendings = collection<Mending>('mendings')

/**
 * Refuses the submitted steps of an order, which must then be done again. For a returned order, the new steps are added
 * to the order itself. With `operatorId`, a new order for the rectification is created, and the first one waits for it.
 */
export function sendBack(
  order: Order,
  reason: string,
  operatorId?: string,
): { order: Order; work?: WorkOrder } {
  if (operatorId) return orderRectification(order, reason, operatorId)
  addRectificationSteps(order, order, reason)
  return { order }
}

whenMoved('returnAcceptance', ({ order }) => void sendBack(order, order.returned!.reason))

/** Every rectification gets the steps that must be done again, whoever has created it. */
whenMoved('assign', ({ order }) => {
  if (order.taskType !== TASK.rectify || order.refusals.length) return
  addRectificationSteps(order, orders.get(order.parentOrderCode), order.orderDes)
  addSteps(order, '', [{ name: '验收资料', steps: [{ ...PLAIN, name: '项目验收单', required: false }] }])
})

const PLAIN: StepPlan = { name: '', explain: '', evidence: '1', required: true, samples: [] }

/** A submitted step, with the photos that were refused. */
interface Refused {
  task: Steps
  item: Steps['items'][number]
  results: SopResult[]
}

const isFilm = ({ attachCode }: Pick<SopResult, 'attachCode'>) => attachCode.startsWith('video_cover_')

/**
 * Chooses what must be done again: the photos that have failed the photo check, otherwise the newest photo, film and
 * mark. Nothing is refused twice.
 */
function refusedOf({ orderCode }: Order): Refused[] {
  const before = mendings.all()
  const known = new Set(before.flatMap(({ results }) => results.map((one) => one.refused && one.attachCode)))
  const marked = new Set(before.map(({ mark, itemId }) => mark && itemId))
  const all = stepsOf(orderCode).flatMap((task) =>
    task.items.map((item) => ({
      task,
      item,
      results: item.results.filter((one) => !known.has(one.attachCode)),
    })),
  )
  const bad = all
    .map((one) => ({ ...one, results: one.results.filter(({ verdict }) => (verdict?.result ?? 1) > 1) }))
    .filter(({ results }) => results.length)
  if (bad.length) return bad

  const sorted = all
    .flatMap((one) => one.results.map((result) => ({ ...one, results: [result] })))
    .sort(({ results: [a] }, { results: [b] }) => b!.time - a!.time || +b!.id - +a!.id)
  const [photo, film] = [false, true].map((wanted) =>
    sorted.find(({ results }) => isFilm(results[0]!) === wanted),
  )
  const mark = all
    .filter(({ item }) => item.notApplicable && !marked.has(item.id))
    .sort((a, b) => b.item.notApplicable!.time - a.item.notApplicable!.time)[0]
  return [photo, film, mark && { ...mark, results: [] }].filter((one) => !!one)
}

function addRectificationSteps(order: Order, from: Order | undefined, reason: string): void {
  const refused = from ? refusedOf(from) : []
  if (!refused.length) {
    const [step] = addSteps(order, FEEDBACK.rectify, [
      { name: '整改', steps: [{ ...PLAIN, name: '整改后照片', evidence: '3', explain: reason }] },
    ])
    mendings.add({ id: step!.id, opinion: reason, results: [], mark: null, itemId: '' })
  }
  for (const task of new Set(refused.map((one) => one.task))) {
    const place = points.get(task.pointId)?.pointName
    const own = refused.filter((one) => one.task === task)
    const steps = addSteps(order, FEEDBACK.rectify, [
      { name: place ? `${place} ${task.name}` : task.name, steps: own.map(planOf) },
    ])
    steps.forEach((step, at) => note(step.id, own[at]!, reason))
  }
}

function planOf({ item, results }: Refused): StepPlan {
  const { name, explain, samples } = item
  const evidence = !results.length
    ? item.evidence
    : results.every(isFilm)
      ? '2'
      : results.some(isFilm)
        ? '3'
        : '1'
  // The user can again mark the step as not needed.
  return { name, explain, samples, evidence, required: !item.notApplicable }
}

function note(id: string, { item, results }: Refused, reason: string): void {
  const told = results.map(({ verdict }) => verdict && `${verdict.questionDes}。${verdict.handleInformation}`)
  mendings.add({
    id,
    opinion: [...new Set([reason, ...told])].filter(Boolean).join('\n'),
    results: item.results.map(({ attachCode }) => {
      const isRefused = results.some((one) => one.attachCode === attachCode)
      return { attachCode, refused: isRefused, reason: isRefused ? reason : '' }
    }),
    mark: item.notApplicable && { ...item.notApplicable },
    itemId: item.id,
  })
}

kind(KIND.rectify, {
  card(order) {
    const items = stepsOf(order.orderCode, FEEDBACK.rectify).flatMap((task) => task.items)
    if (!items.length) return undefined
    return {
      taskName: '整改项',
      taskTitle: '整改项',
      taskDes: `共${items.length}项，已整改${items.filter(hasAnswer).length}项`,
    }
  },
  required: () => ['list'],
  done: (order) => stepsOf(order.orderCode, FEEDBACK.rectify).every((task) => task.items.every(hasAnswer)),
})

on(rectifyExplain, ({ data, user, role, origin }) => {
  const item = sopItems.get(data.itemId) ?? refuse('该整改项已不存在')
  orderFor(user, item.orderCode, role)
  const { opinion, results, mark } = mendings.get(item.id) ?? { opinion: '', results: [], mark: null }
  return {
    opinion,
    videoRectifyList: results
      .filter((one) => one.refused && isFilm(one))
      .map(({ attachCode, reason }) => ({
        attachName: storedFiles.get(attachCode)?.name.replace(/\.\w+$/, '') ?? '',
        rectifyDescription: reason,
      })),
    picList: results.map(({ attachCode, refused }) => ({
      url: origin + downloadAddress(attachCode),
      attachCode,
      isRectify: refused,
    })),
    oriNotApplicableFlag: mark ? 1 : 0,
    ...(mark && {
      oriNotApplicableReason: mark.reason,
      oriNotApplicableRemark: mark.remark,
      oriNotApplicableUserName: mark.userName,
      oriNotApplicableTime: date(mark.time, 'yyyy-MM-dd hh:mm'),
    }),
  }
})
