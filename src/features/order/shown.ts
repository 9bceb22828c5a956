import { ORDER, WORK, RUNNING, type OrderState } from '@/api/records/states'
import { TASK } from '@/api/records/order'
import { computed, inject, provide, reactive, ref, watch, type InjectionKey } from 'vue'
import type { Reply } from '@/api/endpoint'
import { appointmentStatus, ordercheckmenu, ordercheckordermenu, orderOperateFlag } from '@/api/orders'
import { getOrderTaskList, trainingRecordInfo } from '@/api/sop'
import { checkDeviceBind, getLastBindByTaskNo } from '@/api/devices'
import { useLoad } from '@/lib/load'
import { thisMinute } from '@/lib/day'
import { session } from '@/session'
import { useLoadOrCached } from '@/session/cache'
import { hasWatched, tellWatched } from './briefing/watched'
import type { OrderKeys } from './declarations'
import { firstTaskName, isAppointed, noFile, opened } from './record'
import type { ShownOrder, ShownRecord } from './shownOrder'
import { sketchOf } from './sketch'

export type { ShownOrder, ShownRecord } from './shownOrder'

/** The text above a cached record: why it couldn't be refreshed. */
export const toldOld = (why: string): string => `${why.replace(/[!！。]$/, '')}，下面是之前的内容`

const ACTABLE: OrderState[] = [ORDER.offered, ORDER.toFeedback, ORDER.toDispatch, ORDER.working]

/** The key under which the phone caches an order, or its tasks. */
export const orderSeen = (
  what: 'order' | 'tasks',
  of: ShownOrder['of'],
  { id, orderCode }: Pick<OrderKeys, 'id' | 'orderCode'>,
) => `${what} ${of} ${id} ${orderCode}`

/** The state that the details of work orders and service orders share, as refs. */
export function orderState<R extends ShownRecord>(
  of: ShownOrder['of'],
  keys: OrderKeys,
  read: () => Promise<Reply<R>>,
  isGrab = false,
) {
  const { orderCode } = keys
  const later = { now: false }
  // When the user comes back on a weak signal, he keeps what he saw, without an error message.
  const quiet = { quiet: true }

  // Without a signal the order opens from the cache; its steps and their photos need no network.
  const seen = (what: 'order' | 'tasks') => () => orderSeen(what, of, keys)
  const detail = useLoadOrCached(
    seen('order'),
    async () => {
      const reply = await read()
      return { ...reply, data: reply.ok ? opened(reply.data) : (undefined as never) }
    },
    later,
  )
  const dataModel = computed(() => detail.data ?? null)
  /** The list knows the code before the record is loaded. */
  const workOrderCode = computed(() =>
    of === 'work' ? (dataModel.value ?? sketchOf(keys.id))?.workOrderCode || '' : '',
  )

  // An answer without `data` counts as loaded, too: the buttons wait for tasks, menu and record.
  const tasks = useLoadOrCached(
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
  /** The code under which the server records who has watched the briefing. */
  const trained = computed(() => (of === 'work' ? workOrderCode.value : orderCode))
  const training = useLoad(async () => {
    await tellWatched(trained.value, session.user.id)
    return trainingRecordInfo({ taskNo: trained.value, engineerId: session.user.id }, quiet)
  }, later)

  /** The user has signed in on this order; it is set right after he signs in, before the server confirms it. */
  const isSigned = ref(false)
  watch(
    () => tasks.data,
    (list) => list && (isSigned.value = !!list.haveSign),
  )

  /**
   * The user has just signed in. The cache is updated, too, since the phone may end the app while the camera is open,
   * and there may be no signal at the next start.
   */
  function signedIn() {
    isSigned.value = true
    tasks.updateCached({ haveSign: true })
    const record = { isSign: 1, isSignOut: false, workOrderStateName: '执行中' }
    detail.updateCached(record as Partial<typeof detail.data & object>)
  }

  /** The briefing video has just been watched to the end. */
  const justWatched = ref(false)
  const sopFile = computed(() => (dataModel.value?.sopFile?.attachName ? dataModel.value.sopFile : noFile))
  const isFinish = computed(() => {
    if (sopFile.value.attachType !== '0' || justWatched.value) return true
    if (hasWatched(trained.value, session.user.id)) return true
    const records = [training.data, dataModel.value?.sopFile?.trainingRecordInfo]
    return records.some((record) => Number(record?.playFinish) === 1)
  })

  /** Loads the record and what depends on it. */
  async function getdetailRequest() {
    // Requests that don't depend on each other run at the same time, so that the buttons come sooner.
    const loading = detail.load()
    const early = of === 'service' || workOrderCode.value ? tasks.load() : undefined
    await loading
    if (!dataModel.value) return early
    const more = [early ?? tasks.load()]
    if (sopFile.value.attachType === '0') more.push(training.load())
    await Promise.all(more)
  }

  /** Loads everything again. */
  async function init() {
    const more = [menu.load]
    if (!isGrab) more.push(appointed.load, operable.load, binding.load)
    // Service providers don't sign in at the site, so they bind no device.
    if (of === 'work') more.push(bindingNeeded.load)
    await Promise.all([getdetailRequest(), ...more.map((load) => load())])
  }

  const dueTime = computed(() => {
    const { actualVisitTime, needCompletionTime } = dataModel.value ?? {}
    return (of === 'work' ? actualVisitTime : needCompletionTime) ?? null
  })
  const taskCanEdit = computed(() => !dataModel.value?.sopFinish)
  /** The order rectifies what a support order has found. */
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
    /** The deadline hasn't passed. An order without a deadline counts as overdue. */
    overTimeFlag: computed(() => !!dueTime.value && dueTime.value >= thisMinute()),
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

    /** Enough is loaded to show the buttons. A request that has failed doesn't block them. */
    actable: computed(
      () =>
        !!dataModel.value &&
        [tasks, appointed, operable].every(({ data, error }) => data !== undefined || error),
    ),
    menuList: computed(() => menu.data ?? {}),
    /** The visit isn't appointed yet. */
    isShowYY: computed(() => !(appointed.data ?? (dataModel.value && isAppointed(dataModel.value)))),
    /** False: somebody has reported that the customer cancelled. */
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
 * Loads the service order of a page and provides it to the components of this feature:
 *
 *   const order = showOrder({ orderCode, businessCategoryCode }, () => orderProjectDetail({ orderCode }))
 *   page.onShow(order.init)
 *
 * A work order's page uses `openOrder`, which knows more.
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

/** The order of the page that contains this component. */
export function useShown(): ShownOrder {
  const order = inject(key)
  if (!order) throw new Error("This part stands on an order's page: begin it with showOrder")
  return order
}
