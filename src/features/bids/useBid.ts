import { computed, ref } from 'vue'
import type { BidDetail } from '@/api/records/bid'
import { serviceBidDetail, serviceBidInvitePrice, serviceBidRefresh } from '@/api/bids'
import { useLoad } from '@/lib/load'
import { useSubmit } from '@/lib/submit'
import { now } from '@/lib/time'
import { during, showOnlyText } from '@/platform/feedback'
import { useDraft } from '@/session'

/** So much earlier the phone's countdown ends than the server's, so that the last price still arrives. */
const AHEAD = 2
const DECIDED = 6

/**
 * One invitation while it runs: it counts the open round down, hands the price in at its end, and follows the server
 * from stage to stage until all is decided. `stop` ends all that.
 */
export function useBid(id: string) {
  /** What was entered, and for which round: neither a reload nor a new stage of the same round loses it. */
  const draft = useDraft('bid', id, { round: '', quoteAmount: '' }, { stands: 'first' })
  /** The rounds that a reply leaves out stay as they were. */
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

  /** When the phone's countdown ends; 0 where none runs. */
  let end = 0
  let nextLook = Infinity
  /** The server's round ends then, whatever its stage is called afterwards. */
  let roundEnd = Infinity
  let stopped = false
  let timer: ReturnType<typeof setInterval> | undefined
  const left = ref(0)

  function take({ progress, subTime = 0, currentQuotaRound: round }: Partial<BidDetail>) {
    const counts = progress === 2 || progress === 3
    end = counts && subTime > AHEAD + 1 ? now() + (subTime - AHEAD) * 1000 : 0
    roundEnd = counts ? now() + subTime * 1000 + 500 : Infinity
    left.value = end ? subTime - AHEAD : 0
    nextLook = now() + 2000
    // Beats in step with the countdown: the last one mustn't come late.
    clearInterval(timer)
    if (!stopped) timer = setInterval(beat, 1000)
    if (!round) return draft.done()
    // The price that counts may be a colleague's.
    if (draft.content.round === round.id && round.quoteAmount == null) return
    draft.done()
    Object.assign(draft.content, { round: round.id, quoteAmount: String(round.quoteAmount ?? '') })
  }

  const { run: handIn, busy } = useSubmit(async () => {
    const { round, quoteAmount } = draft.content
    if (!quoteAmount) return showOnlyText('请填写报价金额')
    const price = { id: round, quoteAmount }
    const { ok } = await during('', () => draft.send((options) => serviceBidInvitePrice(price, options)))
    if (!ok) return
    showOnlyText('提交成功')
    await bid.load()
  })

  async function look() {
    nextLook = Infinity
    const isOver = now() >= roundEnd
    const reply = isOver ? undefined : await serviceBidRefresh({ id }, { quiet: true }).catch(() => undefined)
    if (stopped) return
    if (isOver || (reply?.ok && Number(reply.data) !== progress.value)) await bid.load().catch(() => {})
    nextLook = now() + 2000
  }

  /** Looks at the clock each time: a phone that slept has missed some beats. */
  function beat() {
    if (end) {
      left.value = Math.max(0, Math.ceil((end - now()) / 1000))
      if (now() >= end + 1000) {
        end = 0
        if (progress.value === 2) handIn().catch(() => {})
      }
    }
    if (progress.value < DECIDED && now() >= nextLook && !bid.loading) void look()
  }
  function stop() {
    stopped = true
    clearInterval(timer)
  }

  return { bid, progress, left, draft, handIn, busy, stop }
}
