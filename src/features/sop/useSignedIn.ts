import { computed } from 'vue'
import { getOrderTaskList } from '@/api/sop'
import { useLoad } from '@/lib/load'

/**
 * Whether steps that only waited for his sign-in are open by now. Who opened them may have known the order from before,
 * and the answer to a sign-in can get lost.
 */
export function useSignedIn({ signs, orderCode }: { signs?: string; orderCode: string }) {
  const asked = { orderCode, type: 1, workOrderCode: signs }
  const tasks = useLoad(() => getOrderTaskList(asked, { quiet: true }), { now: !!signs })
  return computed(() => !!signs && !!tasks.data?.haveSign)
}
