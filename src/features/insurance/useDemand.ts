import { computed, onScopeDispose, ref, watch } from 'vue'
import type { ServiceDemand } from '@/api/records/insurance'
import { getDemandAddress } from '@/api/insurance'
import { useLoad } from '@/lib/load'

/**
 * Looks up the job for a number that the user types. The search starts after a pause, and its result disappears when he
 * types on.
 */
export function useDemand(typed: () => string) {
  const asked = () => typed().trim()
  /** The number of the last search. Its result isn't valid for another number. */
  const looked = ref('')
  const found = useLoad<{ number: string; demand: ServiceDemand }>(
    async () => {
      const number = (looked.value = asked())
      const reply = await getDemandAddress({ demandNo: number }, { quiet: true })
      const message = reply.message || '未查询到该需求编号'
      return { ...reply, message, data: { number, demand: reply.data } }
    },
    { now: false, about: false },
  )
  let timer: ReturnType<typeof setTimeout> | undefined
  const stop = watch(
    typed,
    (_now, before) => {
      clearTimeout(timer)
      found.error = ''
      if (asked()) timer = setTimeout(found.load, before === undefined ? 0 : 500)
    },
    { immediate: true },
  )
  onScopeDispose(() => {
    clearTimeout(timer)
    stop()
  })

  return {
    demand: computed(() =>
      asked() && found.data?.number === asked() && !found.error
        ? {
            orderId: found.data.demand.demandNo || found.data.number,
            workAddress: found.data.demand.workAddress ?? '',
            workContent: found.data.demand.workContent ?? '',
          }
        : undefined,
    ),
    error: computed(() => (asked() && asked() === looked.value ? found.error : '')),
  }
}
