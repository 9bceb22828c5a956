import { ORDER, WORK, RUNNING, type OrderState } from '@/api/records/states'
import { TASK } from '@/api/records/order'
import { computed, inject, provide, reactive, ref, watch, type InjectionKey } from 'vue'
import type { Reply } from '@/api/endpoint'
import { appointmentStatus, ordercheckmenu, ordercheckordermenu, orderOperateFlag } from '@/api/orders'
import { getOrderTaskList, trainingRecordInfo } from '@/api/sop'
import { checkDeviceBind, getLastBindByTaskNo } from '@/api/devices'
import { useLoad } from '@/lib/load'
import { now } from '@/lib/time'
import { session } from '@/session'
import { useLoadOrSeen } from '@/session/lastSeen'
import { hasWatched, tellWatched } from './briefing/watched'
import type { OrderKeys } from './declarations'
import { firstTaskName, isAppointed, noFile, opened } from './record'
import type { ShownOrder, ShownRecord } from './shownOrder'
import { sketchOf } from './sketch'

export type { ShownOrder, ShownRecord } from './shownOrder'

/** Says over a record why it is an old one. */
export const toldOld = (why: string): string => `${why.replace(/[!！。]$/, '')}，下面是之前的内容`

const ACTABLE: OrderState[] = [ORDER.offered, ORDER.toFeedback, ORDER.toDispatch, ORDER.working]

/** Under which the phone keeps what it knows of an order. */
export const orderSeen = (
  what: 'order' | 'tasks',
  of: ShownOrder['of'],
  { id, orderCode }: Pick<OrderKeys, 'id' | 'orderCode'>,
) => `${what} ${of} ${id} ${orderCode}`

/** The state that both order details keep, as refs: what one of them adds goes beside it. */
export function orderState<R extends ShownRecord>(
  of: ShownOrder['of'],
  keys: OrderKeys,
  read: () => Promise<Reply<R>>,
  isGrab = false,
) {
  const { orderCode } = keys
  const later = { now: false }
  // Who comes back to the page on a weak signal keeps what he saw.
  const quiet = { quiet: true }

  // On a roof without a signal the order opens as it was: its steps and their photos need no network.
  const seen = (what: 'order' | 'tasks') => () => orderSeen(what, of, keys)
  const detail = useLoadOrSeen(
    seen('order'),
    async () => {
      const reply = await read()
      return { ...reply, data: reply.ok ? opened(reply.data) : (undefined as never) }
    },
    later,
  )
  const dataModel = computed(() => detail.data ?? null)
  /** The list knows it before the record is there. */
  const workOrderCode = computed(() =>
    of === 'work' ? (dataModel.value ?? sketchOf(keys.id))?.workOrderCode || '' : '',
  )

  // An answer without `data` is one too: the buttons wait for all three.
  const tasks = useLoadOrSeen(
    seen('tasks'),
    async () => {
      const asked = of === 'work' ? { type: 1, workOrderCode: workOrderCode.value } : { type: 0 }
      const reply = await getOrderTaskList({ orderCode, ...asked }, quiet)
      return { ...reply, data: reply.data ?? null }
    },
    later,
  )
  const menu = useLoad(
    () => (of === 'work' ? ordercheckmenu : ordercheckordermenu)({ orderCode }, quiet),
    later,
  )
  const appointed = useLoad(async () => {
    const reply = await appointmentStatus({ orderCode }, quiet)
    return { ...reply, data: !!reply.data }
  }, later)
  const operable = useLoad(async () => {
    const reply = await orderOperateFlag({ orderCode }, quiet)
    return { ...reply, data: reply.data !== false }
  }, later)
  const binding = useLoad(() => getLastBindByTaskNo({ taskNo: orderCode }, quiet), later)
  const bindingNeeded = useLoad(
    () => checkDeviceBind({ engineerId: session.user.id, taskNo: orderCode }, quiet),
    later,
  )
  /** The order under whose code briefings are recorded. */
  const trained = computed(() => (of === 'work' ? workOrderCode.value : orderCode))
  const training = useLoad(async () => {
    await tellWatched(trained.value, session.user.id)
    return trainingRecordInfo({ taskNo: trained.value, engineerId: session.user.id }, quiet)
  }, later)

  /** The user has signed in on this order; true at once after his own sign-in. */
  const isSigned = ref(false)
  watch(
    () => tasks.data,
    (list) => list && (isSigned.value = !!list.haveSign),
  )

  /** He has just signed in. His phone may end the app beside the camera, and start it again where no signal is. */
  function signedIn() {
    isSigned.value = true
    tasks.mend({ haveSign: true })
    detail.mend({ isSign: 1, isSignOut: false } as Partial<typeof detail.data & object>)
  }

  /** The briefing video has just been played to its end. */
  const justWatched = ref(false)
  const sopFile = computed(() => (dataModel.value?.sopFile?.attachName ? dataModel.value.sopFile : noFile))
  const isFinish = computed(() => {
    if (sopFile.value.attachType !== '0' || justWatched.value) return true
    if (hasWatched(trained.value, session.user.id)) return true
    const records = [training.data, dataModel.value?.sopFile?.trainingRecordInfo]
    return records.some((record) => Number(record?.playFinish) === 1)
  })

  /** The record with all that hangs on it. */
  async function getdetailRequest() {
    // On a slow line each answer that needn't wait for another brings the buttons sooner.
    const loading = detail.load()
    const early = of === 'service' || workOrderCode.value ? tasks.load() : undefined
    await loading
    if (!dataModel.value) return early
    const more = [early ?? tasks.load()]
    if (sopFile.value.attachType === '0') more.push(training.load())
    await Promise.all(more)
  }

  /** Everything afresh. */
  async function init() {
    const more = [menu.load]
    if (!isGrab) more.push(appointed.load, operable.load, binding.load)
    // Who only sends others to the site signs in nowhere.
    if (of === 'work') more.push(bindingNeeded.load)
    await Promise.all([getdetailRequest(), ...more.map((load) => load())])
  }

  const dueTime = computed(() => {
    const { actualVisitTime, needCompletionTime } = dataModel.value ?? {}
    return (of === 'work' ? actualVisitTime : needCompletionTime) ?? null
  })
  const taskCanEdit = computed(() => !dataModel.value?.sopFinish)
  /** It mends what a support order found. */
  const isSupportOrderAbarbeitung = computed(() => dataModel.value?.parentOrderType === TASK.support)

  return {
    ...keys,
    of,
    isGrab,
    detail,
    tasks,
    binding,
    init,
    getdetailRequest,

    dataModel,
    workOrderCode,
    stateName: computed(() => {
      const { workOrderStateName, orderStatusName } = dataModel.value ?? {}
      return (of === 'work' ? workOrderStateName : orderStatusName) ?? ''
    }),
    firstTaskName: computed(() => (dataModel.value ? firstTaskName(dataModel.value) : '')),
    isSupportOrderAbarbeitung,
    dueTime,
    /** The work isn't due yet. No time to be done by counts as due. */
    overTimeFlag: computed(() => !!dueTime.value && dueTime.value >= now()),
    running: computed(() => {
      const { workStatus, orderStatus } = dataModel.value ?? {}
      return of === 'work'
        ? workStatus !== WORK.done && workStatus !== WORK.void
        : RUNNING.includes(orderStatus!)
    }),
    btnShow: computed(() => {
      const record = dataModel.value
      if (!record) return true
      return of === 'work' ? record.workStatus === WORK.open : ACTABLE.includes(record.orderStatus!)
    }),
    taskCanEdit,
    canEdit: computed(
      () => (of === 'service' && isSupportOrderAbarbeitung.value) || (taskCanEdit.value && isSigned.value),
    ),
    ishowExitFlag: computed(() => dataModel.value?.exitQualityInspectionFlag === 1),

    taskDetailedArray: computed(() => tasks.data?.itemList ?? []),
    taskProgress: computed(() => Math.trunc((tasks.data?.speed ?? 0) * 100)),
    isSigned,
    signedIn,
    hasSignList: computed(() => !!tasks.data?.hasSignList),
    aiQualityState: computed(() => !!tasks.data?.aiQualityState),

    /** Enough is known to say what can be done; what couldn't be had doesn't keep the buttons back. */
    actable: computed(
      () =>
        !!dataModel.value &&
        [tasks, appointed, operable].every(({ data, error }) => data !== undefined || error),
    ),
    menuList: computed(() => menu.data ?? {}),
    /** An appointment is still to be made. */
    isShowYY: computed(() => !(appointed.data ?? (dataModel.value && isAppointed(dataModel.value)))),
    /** False: it was reported that the customer cancelled. */
    isShowCZ: computed(() => operable.data !== false),

    sopFile,
    isFinish,
    justWatched,
    seekTime: computed(() => training.data?.playTime ?? 0),

    bindDevicesInfo: computed(() => (binding.data?.deviceNo ? binding.data : null)),
    needBindDevice: computed(() => !!bindingNeeded.data),
  }
}

/**
 * The service order on whose page the lent parts are to stand, for its own detail:
 *
 *   const order = showOrder({ orderCode, businessCategoryCode }, () => orderProjectDetail({ orderCode }))
 *   page.onShow(order.init)
 *
 * A work order's page has more to know; it is made by `openOrder`.
 */
export function showOrder<R extends ShownRecord>(
  { isGrab, ...keys }: Pick<OrderKeys, 'orderCode' | 'businessCategoryCode'> & { isGrab?: boolean },
  read: () => Promise<Reply<R>>,
) {
  const state = orderState('service', { id: '', operatorId: session.user.id, ...keys }, read, isGrab)
  const order = reactive({ ...state, id: computed(() => state.dataModel.value?.id ?? '') })
  provideShown(order as ShownOrder)
  return order
}

const key: InjectionKey<ShownOrder> = Symbol('shown order')

export const provideShown = (order: ShownOrder): void => provide(key, order)

/** The order on whose page a lent part stands. */
export function useShown(): ShownOrder {
  const order = inject(key)
  if (!order) throw new Error("This part stands on an order's page: begin it with showOrder")
  return order
}
