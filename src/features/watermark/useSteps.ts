import { computed, ref, shallowRef } from 'vue'
import type { PointItem, TaskCard } from '@/api/records/sop'
import { emit } from '@/platform/events'
import { hideLoading, showLoading, showOnlyText } from '@/platform/feedback'
import { itemsOfPoint, keepItems, knownItems } from './pointItems'
import {
  atPoint,
  cameraSteps,
  changesPoint,
  findStep,
  ofPoint,
  type CameraStep,
  type Jump,
  type NamedPoint,
} from './steps'

/**
 * The steps of a camera page, of which one is current. With `every`, steps without photos are included, too, for the
 * work desk.
 */
export function useSteps(orderCode: string, { index = 0, every = false } = {}) {
  /** All steps of the page that opened the camera; the user can also choose one without photos. */
  const all = shallowRef<CameraStep[]>([])
  const steps = shallowRef<CameraStep[]>([])
  const currentIndex = ref(0)
  /** The point of all steps that belong to one. */
  const point = shallowRef<NamedPoint>()
  const current = computed<CameraStep | undefined>(() => steps.value[currentIndex.value])
  const params = computed(() => current.value?.params ?? {})
  const chosen = (list: CameraStep[]) => (every ? list : cameraSteps(list))
  /** The index of the current step in the original list. */
  const place = computed(() => all.value.indexOf(chosen(all.value)[currentIndex.value]!))

  function take(sopData: CameraStep[] = []) {
    all.value = sopData
    steps.value = chosen(sopData)
    currentIndex.value = Math.max(0, steps.value.indexOf(sopData[index]!))
    const { pointId, pointName = '' } = sopData.find(ofPoint)?.params ?? {}
    point.value = pointId ? { pointId: String(pointId), pointName } : undefined
  }

  function moveTo(there: NamedPoint, items: PointItem[]) {
    steps.value = atPoint(steps.value, there, items)
    point.value = { ...there, pointId: String(there.pointId) }
  }

  /**
   * Switches to another point. If its steps can't be loaded, the old point stays. `given`: the steps, if they are known
   * already.
   */
  async function changePoint(there: NamedPoint, given?: PointItem[]): Promise<boolean> {
    if (given) {
      keepItems(orderCode, there.pointId, given)
      moveTo(there, given)
      return true
    }
    showLoading()
    const { items, message } = await itemsOfPoint(orderCode, there.pointId).finally(hideLoading)
    if (items) moveTo(there, items)
    else showOnlyText(message || '请求超时')
    return !!items
  }

  /** Follows the camera to another step or point, whose steps are cached by then. */
  function follow(index: number, there?: NamedPoint) {
    const items = there && knownItems(orderCode, there.pointId)
    if (items && point.value?.pointId !== there.pointId) moveTo(there, items)
    if (steps.value[index]) currentIndex.value = index
  }

  /**
   * Goes to a step that was chosen elsewhere and answers true. For a step without photos, it answers its index in the
   * original list.
   */
  async function jump(to: Jump): Promise<number | boolean> {
    const there = { pointId: to.pointId ?? '', pointName: to.pointName ?? '' }
    if (changesPoint(steps.value, to) && !(await changePoint(there))) return false
    const here = findStep(steps.value, to)
    if (here >= 0) {
      currentIndex.value = here
      return true
    }
    const elsewhere = findStep(all.value, to)
    if (elsewhere >= 0) return elsewhere
    // The camera may only have the steps of one task. The order's page opens all others.
    const { itemType, taskId = '', itemId: typeId = '' } = to
    if (to.isSop && to.pointId)
      emit('jumpToWorkDesk', { ...there, from: 'waterCamera', itemType, taskId, typeId })
    else emit('sop_jump_task', { taskType: itemType as TaskCard['taskType'] })
    return false
  }

  return { steps, currentIndex, current, params, point, place, take, changePoint, follow, jump }
}
