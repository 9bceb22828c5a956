import { watch } from 'vue'
import type { InsuredPerson } from '@/api/records/attendance'
import type { Reply } from '@/api/endpoint'
import { today } from '@/lib/day'
import { MINUTE, now } from '@/lib/time'
import { showOnlyText } from '@/platform/feedback'
import { onFront } from '@/platform/pages'
import type { Draft } from '@/session'
import { feeOf, insuredOf, newestOf, type ChosenPerson, type Insured, type Purchase } from './insured'

/**
 * Keeps the insured people of a form up to date: whose policy ends at midnight needs another one, and whom a colleague
 * has insured needs none. `request` loads the people who can be insured.
 */
export function useInsured(
  draft: Draft<{ insured: Insured }>,
  request: () => Promise<Reply<InsuredPerson[] | null>>,
  purchase: Purchase = {},
) {
  const { buying } = purchase
  const form = draft.content
  const persons = () => [...form.insured.array1, ...form.insured.policyArray]
  function take(chosen: ChosenPerson[]) {
    const newest = insuredOf(chosen, purchase)
    if (JSON.stringify(newest) !== JSON.stringify(form.insured)) form.insured = newest
  }
  /** Counts the requests: an answer that comes too late is dropped. */
  let asked = 0
  /** When the people in the form were last compared with an answer. */
  let answered = 0
  async function renew(): Promise<void> {
    const mine = ++asked
    // An attempt without an answer may have insured them already. It is repeated as it was.
    if (draft.waits || !persons().length) return
    const reply = await request().catch(() => undefined)
    if (mine !== asked) return
    if (reply?.ok) answered = now()
    const all = reply?.ok ? (reply.data ?? []) : []
    take(persons().map((one) => newestOf(one, all, buying)))
  }
  watch(today, () => take(persons()), { immediate: true })
  onFront((front) => front && void renew())
  // Asked at once after each choice, so that nobody waits for it when he sends the form.
  watch(() => String(persons().map(({ id }) => id)), renew, { immediate: true })

  const price = () => {
    const charged = buying ? persons() : form.insured.array1
    return JSON.stringify([feeOf(charged), charged.map(({ id }) => id)])
  }
  /** To be awaited before it is sent. Answers false, and tells the user, if he would pay something else than he has read. */
  async function isUpToDate(): Promise<boolean> {
    if (now() - answered < MINUTE) return true
    const before = price()
    // On a slow network nobody waits for long: the server knows who is insured.
    await Promise.race([renew(), new Promise((resolve) => setTimeout(resolve, 3000))])
    asked++
    if (price() === before) return true
    showOnlyText('被保人的保障刚有变化，请核对后再提交', 3)
    return false
  }
  return { isUpToDate }
}
