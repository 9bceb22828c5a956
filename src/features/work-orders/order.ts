import { computed, inject, provide, reactive, ref, watch, type InjectionKey } from 'vue'
import {
  appointmentStatus,
  getOrderTaskList,
  ordercheckmenu,
  orderOperateFlag,
  trainingRecordInfo,
} from '@/api/order'
import { subOrderDetail } from '@/api/subOrder'
import { checkDeviceBind, getLastBindByTaskNo } from '@/api/workspace'
import { useLoad } from '@/lib/load'
import { now } from '@/lib/time'
import { session } from '@/session'
import type { OrderKeys } from './declarations'
import { hasWatched, tellWatched } from './briefing/watched'
import {
  firstTaskName,
  importantExplainOf,
  isAppointed,
  noFile,
  opened,
  pmInfoOf,
  stepOf,
  triggeredExitCheck,
} from './record'

/**
 * All that the pages of one open order know of it. An order detail makes one for each order that it shows, so
 * nothing of an earlier order stays; its parts take it with `useOrder`. Side records are asked quietly: who
 * comes back to the page on a weak signal keeps what he saw.
 */
export function openOrder(keys: OrderKeys) {
  const { id, orderCode, operatorId } = keys
  const later = { now: false }
  const quiet = { quiet: true }

  const detail = useLoad(async () => {
    const reply = await subOrderDetail({ id, orderCode, operatorId }, quiet)
    return { ...reply, data: reply.ok ? opened(reply.data) : (undefined as never) }
  }, later)
  const dataModel = computed(() => detail.data ?? null)
  const workOrderCode = computed(() => dataModel.value?.workOrderCode ?? '')

  // An answer without `data` is one too: the buttons wait for all three.
  const tasks = useLoad(async () => {
    const asked = { orderCode, type: 1, workOrderCode: workOrderCode.value }
    const reply = await getOrderTaskList(asked, quiet)
    return { ...reply, data: reply.data ?? null }
  }, later)
  const menu = useLoad(() => ordercheckmenu({ orderCode }, quiet), later)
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
  const training = useLoad(async () => {
    await tellWatched(workOrderCode.value, session.user.id)
    return trainingRecordInfo({ taskNo: workOrderCode.value, engineerId: session.user.id }, quiet)
  }, later)

  /** The user has signed in on this order; true at once after his own sign-in. */
  const isSigned = ref(false)
  watch(
    () => tasks.data,
    (list) => list && (isSigned.value = !!list.haveSign),
  )

  /** The briefing video has just been played to its end. */
  const justWatched = ref(false)
  const sopFile = computed(() => (dataModel.value?.sopFile?.attachName ? dataModel.value.sopFile : noFile))
  const isFinish = computed(() => {
    if (sopFile.value.attachType !== '0' || justWatched.value) return true
    if (hasWatched(workOrderCode.value, session.user.id)) return true
    const records = [training.data, dataModel.value?.sopFile?.trainingRecordInfo]
    return records.some((record) => Number(record?.playFinish) === 1)
  })

  /** The record with all that hangs on it. */
  async function getdetailRequest() {
    await detail.load()
    if (detail.error || !dataModel.value) return
    const more = [tasks.load()]
    if (sopFile.value.attachType === '0') more.push(training.load())
    await Promise.all(more)
  }

  /** Everything afresh. */
  async function init() {
    const all = [menu, appointed, operable, binding, bindingNeeded].map((one) => one.load())
    await Promise.all([getdetailRequest(), ...all])
  }

  return reactive({
    ...keys,
    detail,
    tasks,
    binding,
    init,
    getdetailRequest,

    dataModel,
    workOrderCode,
    firstTaskName: computed(() => (dataModel.value ? firstTaskName(dataModel.value) : '')),
    pmInfo: computed(() => (dataModel.value ? pmInfoOf(dataModel.value) : { name: '', phone: '' })),
    importantExplain: computed(() => (dataModel.value ? importantExplainOf(dataModel.value) : {})),
    safeFactor: computed(() => dataModel.value?.safeFactor ?? ''),
    isArvo: computed(() => dataModel.value?.chainParkFlag === '1'),
    /** It mends what a support order found. */
    isSupportOrderAbarbeitung: computed(() => dataModel.value?.parentOrderType === '2500'),
    /** The user executes the order; else he assists. */
    assistPerson: computed(
      () => !dataModel.value || String(dataModel.value.operatorId) === String(session.user.id),
    ),
    btnShow: computed(() => !dataModel.value || dataModel.value.workStatus === 20),
    taskCanEdit: computed(() => !dataModel.value?.sopFinish),
    isLeaveQualityTrigger: computed(() => !!dataModel.value && triggeredExitCheck(dataModel.value)),
    ishowExitFlag: computed(() => dataModel.value?.exitQualityInspectionFlag === 1),
    step: computed(() => (dataModel.value ? stepOf(dataModel.value) : 0)),
    /** The work isn't due yet. No time to be done by counts as due. */
    overTimeFlag: computed(() => {
      const due = dataModel.value?.actualVisitTime
      return !!due && due >= now()
    }),

    taskDetailedArray: computed(() => tasks.data?.itemList ?? []),
    taskProgress: computed(() => Math.trunc((tasks.data?.speed ?? 0) * 100)),
    isSigned,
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
    /** False: the engineer has reported that the customer cancelled. */
    isShowCZ: computed(() => operable.data !== false),

    sopFile,
    isFinish,
    justWatched,
    /** Where the briefing video goes on, in seconds. */
    seekTime: computed(() => training.data?.playTime ?? 0),

    bindDevicesInfo: computed(() => (binding.data?.deviceNo ? binding.data : null)),
    needBindDevice: computed(() => !!bindingNeeded.data),

    /** "1": the question for spare parts was answered. */
    goBackFrom: '',
  })
}

export type OpenOrder = ReturnType<typeof openOrder>

/** Evidence may be changed: by who is signed in, until it has been handed in. */
export const canEdit = ({ taskCanEdit, isSigned }: Pick<OpenOrder, 'taskCanEdit' | 'isSigned'>): boolean =>
  taskCanEdit && isSigned

const key: InjectionKey<OpenOrder> = Symbol('order')

/** The order on whose page a part stands. */
export function useOrder(): OpenOrder {
  const order = inject(key)
  if (!order) throw new Error('Only parts of an order detail have an order')
  return order
}

export const provideOrder = (order: OpenOrder): void => provide(key, order)
