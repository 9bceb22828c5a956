import { computed } from 'vue'
import { getOrderTaskList } from '@/api/sop'
import { useLoad } from '@/lib/load'

/**
 * Whether the user has signed in, for steps that wait for that. The page that opened them may have cached data, and the
 * answer to a sign-in may have got lost.
 */
export function useSignedIn({ signs, orderCode }: { signs?: string; orderCode: string }) {
  const asked = { orderCode, type: 1, workOrderCode: signs }
  const tasks = useLoad(() => getOrderTaskList(asked, { quiet: true }), { now: !!signs })
  return computed(() => !!signs && !!tasks.data?.haveSign)
}
