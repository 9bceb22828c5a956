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

/** The steps that a camera page photographs, one after the other; the work desk goes through `every` step. */
export function useSteps(orderCode: string, { index = 0, every = false } = {}) {
  /** The opener's whole list; the user can ask for a step of it that takes no photos. */
  const all = shallowRef<CameraStep[]>([])
  const steps = shallowRef<CameraStep[]>([])
  const currentIndex = ref(0)
  /** Where the steps that belong to a point are taken, whichever step is shown. */
  const point = shallowRef<NamedPoint>()
  const current = computed<CameraStep | undefined>(() => steps.value[currentIndex.value])
  const params = computed(() => current.value?.params ?? {})
  const chosen = (list: CameraStep[]) => (every ? list : cameraSteps(list))
  /** Its place in the opener's list. */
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
   * Goes on at another point. Until its steps are known, photos stay with the old one. `given`: the opener knows them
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

  /** Goes after the camera, which knows the steps of its point. */
  function follow(index: number, there?: NamedPoint) {
    const items = there && knownItems(orderCode, there.pointId)
    if (items && point.value?.pointId !== there.pointId) moveTo(there, items)
    if (steps.value[index]) currentIndex.value = index
  }

  /**
   * Goes to the step that was chosen elsewhere, and answers true; or its place in the opener's list when it takes no
   * photos.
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
    // The camera may have the steps of one task alone. The order's page opens all others.
    const { itemType, taskId = '', itemId: typeId = '' } = to
    if (to.isSop && to.pointId)
      emit('jumpToWorkDesk', { ...there, from: 'waterCamera', itemType, taskId, typeId })
    else emit('sop_jump_task', { taskType: itemType as TaskCard['taskType'] })
    return false
  }

  return { steps, currentIndex, current, params, point, place, take, changePoint, follow, jump }
}
