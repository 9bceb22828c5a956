import { computed, ref } from 'vue'
import type { BidDetail } from '@/api/records/bid'
import { serviceBidDetail, serviceBidInvitePrice, serviceBidRefresh } from '@/api/bids'
import { useLoad } from '@/lib/load'
import { useSubmit } from '@/lib/submit'
import { now } from '@/lib/time'
import { withLoading, showOnlyText } from '@/platform/feedback'
import { useDraft } from '@/session'

/** The phone's countdown ends this many seconds before the server's, so that the last price arrives in time. */
const AHEAD = 2
const DECIDED = 6

/**
 * One invitation to bid while it runs: it counts down the open round, submits the price at its end, and polls the
 * server for each new stage until the result is there. `stop` ends the timer.
 */
export function useBid(id: string) {
  /** The draft of the price, with the id of its round. It survives a reload, and a new stage of the same round. */
  const draft = useDraft('bid', id, { round: '', quoteAmount: '' }, { stands: 'first' })
  /** The rounds that were loaded before: an answer may leave them out. */
  let kept: Partial<BidDetail> = {}
  const bid = useLoad(
    async () => {
      const reply = await serviceBidDetail({ id })
      if (reply.ok) take((kept = { ...kept, progress: 0, subTime: 0, ...reply.data }))
      return { ...reply, data: kept as BidDetail }
    },
    { about: false },
  )
  const progress = computed(() => bid.data?.progress ?? 0)

  /** The time at which the phone's countdown ends; 0 if none is running. */
  let end = 0
  let nextPoll = Infinity
  /** The time at which the server's round ends, whatever stage the server reports afterwards. */
  let roundEnd = Infinity
  let stopped = false
  let timer: ReturnType<typeof setInterval> | undefined
  const left = ref(0)

  function take({ progress, subTime = 0, currentQuotaRound: round }: Partial<BidDetail>) {
    const counts = progress === 2 || progress === 3
    end = counts && subTime > AHEAD + 1 ? now() + (subTime - AHEAD) * 1000 : 0
    roundEnd = counts ? now() + subTime * 1000 + 500 : Infinity
    left.value = end ? subTime - AHEAD : 0
    nextPoll = now() + 2000
    // The timer is restarted in step with the countdown, so that its last tick isn't late.
    clearInterval(timer)
    if (!stopped) timer = setInterval(tick, 1000)
    if (!round) return draft.done()
    // A colleague may have submitted the price of this round.
    if (draft.content.round === round.id && round.quoteAmount == null) return
    draft.done()
    Object.assign(draft.content, { round: round.id, quoteAmount: String(round.quoteAmount ?? '') })
  }

  const { run: handIn, busy } = useSubmit(async () => {
    const { round, quoteAmount } = draft.content
    if (!quoteAmount) return showOnlyText('请填写报价金额')
    const price = { id: round, quoteAmount }
    const { ok } = await withLoading('', () => draft.send((options) => serviceBidInvitePrice(price, options)))
    if (!ok) return
    showOnlyText('提交成功')
    await bid.load()
  })

  async function poll() {
    nextPoll = Infinity
    const isOver = now() >= roundEnd
    const reply = isOver ? undefined : await serviceBidRefresh({ id }, { quiet: true }).catch(() => undefined)
    if (stopped) return
    if (isOver || (reply?.ok && Number(reply.data) !== progress.value)) await bid.load().catch(() => {})
    nextPoll = now() + 2000
  }

  /** Compares with the clock at each tick, since a sleeping phone misses some. */
  function tick() {
    if (end) {
      left.value = Math.max(0, Math.ceil((end - now()) / 1000))
      if (now() >= end + 1000) {
        end = 0
        if (progress.value === 2) handIn().catch(() => {})
      }
    }
    if (progress.value < DECIDED && now() >= nextPoll && !bid.loading) void poll()
  }
  function stop() {
    stopped = true
    clearInterval(timer)
  }

  return { bid, progress, left, draft, handIn, busy, stop }
}
