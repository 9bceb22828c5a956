import { ref, watch } from 'vue'
import { onceEach } from '@/api/once'
import { grabDetailFn, grabSubmitFn } from '@/api/orders'
import { useLoad } from '@/lib/load'
import { pricedOffer } from '@/lib/orders/grabPrice'
import { withLoading, showOnlyText } from '@/platform/feedback'
import { session } from '@/session'
import type { OpenServiceOrder } from './order'
import { readTime } from './record'

/** "抢单": takes an order from the pool. */
export function useGrab(order: OpenServiceOrder, isGrab: boolean) {
  const { orderCode } = order
  const offer = useLoad(
    async () => {
      const reply = await grabDetailFn([orderCode], { quiet: true })
      return { ...reply, data: reply.ok ? pricedOffer(reply.data) : (undefined as never) }
    },
    { now: isGrab },
  )
  /** The pool's record may have the requested visit when the order's own record doesn't. */
  watch([() => offer.data, () => order.dataModel], ([found, record]) => {
    if (found?.arriveTime && record && !record.needVisitTime)
      record.needVisitTime = readTime(found.arriveTime)
  })

  /** Why the pool is paused. */
  const pause = ref('')
  const paused = ref(false)
  /** Why the order can't be taken any more. */
  const gone = ref('')
  const { once } = onceEach(() => order.dataModel)

  /** Answers whether the user has got the order. */
  async function grab(): Promise<boolean> {
    if (!offer.data) await withLoading('加载中', offer.load)
    if (!offer.data) {
      showOnlyText(offer.error)
      return false
    }
    const { supplierId: facilitatorId, id: engineerId } = session.user
    const taken = { ...offer.data, facilitatorId, engineerId, taskNo: orderCode }
    const { ok, code, msg } = await withLoading('抢单中', () =>
      once('grab', (options) => grabSubmitFn(taken, options)),
    )
    if (ok) return true
    if (code === '888') {
      pause.value = msg ?? ''
      paused.value = true
    } else gone.value = msg || '没有抢到该订单'
    return false
  }

  return { offer, pause, paused, gone, grab }
}
