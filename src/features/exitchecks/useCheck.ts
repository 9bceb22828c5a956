import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { onceEach } from '@/api/once'
import { phoneCallLog, qualityResult, searchphoneCallLog } from '@/api/exitchecks'
import type { ExitInspector, QualityResult } from '@/api/records/attendance'
import { whenOnline } from '@/lib/online'
import { now } from '@/lib/time'
import { device } from '@/platform/device'
import { withLoading, showOnlyText } from '@/platform/feedback'
import type { Page } from '@/platform/pages'
import { lookOf, standingOf, type Look } from './look'

/** Follows an exit check. The server runs it, and the page polls its state. */
export function useCheck(page: Page<never>, orderCode: string, given: ExitInspector) {
  /** The inspector, and how to contact him. */
  const inspector = reactive<ExitInspector>({ ...given })
  const result = shallowRef<QualityResult>()
  const time = ref(now())
  const look = computed<Look>(() =>
    result.value
      ? lookOf(result.value, time.value)
      : { standing: standingOf(inspector.leaveQualityState), seconds: 0, share: 0 },
  )
  const ended = () => !!result.value && ['silent', 'passed', 'failed'].includes(look.value.standing)

  let asking = false
  /** The number of polls in a row that got no answer. */
  const unheard = ref(0)
  async function poll(): Promise<void> {
    if (asking) return
    asking = true
    try {
      const { ok, data } = await qualityResult({ orderCode }, { quiet: true })
      unheard.value = 0
      if (!ok) return
      result.value = data
      time.value = now()
      const { leaveCheckType, leaveQualityState } = data
      Object.assign(inspector, {
        currentUser: data.currentHandler,
        currentUserNotes: data.orderQualityHandler,
        tel: data.orderQualityPhone,
        leaveCheckType,
        leaveQualityState,
      })
    } catch {
      // The next poll may succeed.
      unheard.value += 1
    } finally {
      asking = false
    }
  }

  /** The time of the engineer's last phone call. After a call he can ask for another inspector. */
  const telTime = ref('')
  async function loadCallLog() {
    const reply = await searchphoneCallLog({ orderCode }, { quiet: true }).catch(() => undefined)
    telTime.value = reply?.data?.telTime || telTime.value
  }

  const timers: ReturnType<typeof setInterval>[] = []
  const rest = () => timers.splice(0).forEach(clearInterval)
  page.onShow(() => {
    rest()
    void poll()
    void loadCallLog()
    timers.push(
      setInterval(() => void (ended() || poll()), 2000),
      setInterval(() => void (time.value = now()), 1000),
    )
  })
  page.onHide(rest)
  page.onUnload(rest)
  whenOnline(() => void poll())

  watch(
    () => look.value.standing,
    (standing, before) => {
      if (before === 'waiting' && standing === 'silent' && result.value) showOnlyText('时间到')
    },
  )

  // ---- Calls and change of the inspector ----

  const log = { orderCode, phoneType: device.system, version: device.appVersion }

  async function phoned(): Promise<void> {
    await phoneCallLog({ ...log, feedbackFlag: false, telFlag: true })
    await loadCallLog()
  }

  const { once } = onceEach(() => inspector.currentUser)
  /** Asks for another inspector. A retry after a lost answer counts as the same request. Answers the new inspector. */
  async function changeInspector(): Promise<ExitInspector | undefined> {
    const asked = { ...log, feedbackFlag: true, telFlag: false }
    const { ok, data } = await withLoading('加载中', () =>
      once('change', (options) => phoneCallLog(asked, options)),
    )
    if (!ok || !data) return undefined
    Object.assign(inspector, data)
    await poll()
    return data
  }

  const isCutOff = computed(() => unheard.value > 1)
  return reactive({ inspector, result, look, isCutOff, telTime, poll, phoned, changeInspector })
}
