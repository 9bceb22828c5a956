import { computed, ref, shallowRef } from 'vue'
import { getItemOfPoint } from '@/api/order'
import { hideLoading, showLoading, showOnlyText } from '@/platform/feedback'
import { atPoint, cameraSteps, changesPoint, findStep, type CameraStep, type Jump } from './steps'

/** The steps that a camera page photographs, one after the other. */
export function useSteps(index = 0) {
  /** The opener's whole list; the user can ask for a step of it that takes no photos. */
  const all = shallowRef<CameraStep[]>([])
  const steps = shallowRef<CameraStep[]>([])
  const currentIndex = ref(0)
  const current = computed<CameraStep | undefined>(() => steps.value[currentIndex.value])
  const params = computed(() => current.value?.params ?? {})
  /** Its place in the opener's list. */
  const place = computed(() => all.value.indexOf(cameraSteps(all.value)[currentIndex.value]!))

  function take(sopData: CameraStep[] = []) {
    all.value = sopData
    steps.value = cameraSteps(sopData)
    currentIndex.value = Math.max(0, steps.value.indexOf(sopData[index]!))
  }

  /** Goes on at another point. Until its steps are known, photos stay with the old one. */
  async function changePoint(point: { pointId: string; pointName: string }): Promise<boolean> {
    showLoading()
    const reply = await getItemOfPoint({ pointId: point.pointId }, { quiet: true })
      .catch(() => undefined)
      .finally(hideLoading)
    if (reply?.ok) steps.value = atPoint(steps.value, point, reply.data ?? [])
    else showOnlyText(reply?.message || '请求超时')
    return !!reply?.ok
  }

  /** Goes to the step that was chosen elsewhere. Answers its place in the opener's list when it takes no photos. */
  async function jump(to: Jump): Promise<number | undefined> {
    const point = { pointId: to.pointId ?? '', pointName: to.pointName ?? '' }
    if (changesPoint(steps.value, to) && !(await changePoint(point))) return
    const here = findStep(steps.value, to)
    if (here >= 0) currentIndex.value = here
    else if (findStep(all.value, to) >= 0) return findStep(all.value, to)
  }

  return { steps, currentIndex, current, params, place, take, jump }
}
