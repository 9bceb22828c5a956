import { computed, inject, provide, reactive, type InjectionKey } from 'vue'
import { subOrderDetail } from '@/api/workorders'
import { session } from '@/session'
import type { OrderKeys } from './declarations'
import { importantExplainOf, stepOf, triggeredExitCheck } from './record'
import { orderState, provideShown } from './shown'

/**
 * All that the pages of one open work order share. The detail makes a new one for each order, so that no state of an
 * earlier order remains. Its components get it by `useOrder`.
 */
export function openOrder(keys: OrderKeys) {
  const { id, orderCode, operatorId } = keys
  const state = orderState('work', keys, () => subOrderDetail({ id, orderCode, operatorId }, { quiet: true }))
  const { dataModel } = state

  return reactive({
    ...state,
    importantExplain: computed(() => (dataModel.value ? importantExplainOf(dataModel.value) : {})),
    safeFactor: computed(() => dataModel.value?.safeFactor ?? ''),
    /** True: the user leads the work; false: he assists. */
    assistPerson: computed(
      () => !dataModel.value || String(dataModel.value.operatorId) === String(session.user.id),
    ),
    isLeaveQualityTrigger: computed(() => !!dataModel.value && triggeredExitCheck(dataModel.value)),
    step: computed(() => (dataModel.value ? stepOf(dataModel.value) : 0)),
  })
}

export type OpenOrder = ReturnType<typeof openOrder>

const key: InjectionKey<OpenOrder> = Symbol('order')

/** The work order of the page that contains this component. */
export function useOrder(): OpenOrder {
  const order = inject(key)
  if (!order) throw new Error('Only parts of a work order have one')
  return order
}

export function provideOrder(order: OpenOrder): void {
  provide(key, order)
  provideShown(order)
}
