import { computed, watch } from 'vue'
import { answersOf, isTold } from '@/api/records/bill'
import { getSubmitBefore } from '@/api/acceptance'
import type { AcceptanceBill, BillRow, BillSection } from '@/api/records/acceptance'
import { useLoad } from '@/lib/load'
import { confirmBox } from '@/platform/feedback'
import { useDraft } from '@/session'
import { edited, sendable } from './answers'

export const sectionsOf = ({ content }: AcceptanceBill): BillSection[] =>
  ((JSON.parse(content || '{}') as { itemList?: BillSection[] }).itemList ?? []).filter(Boolean)

/**
 * The bill of an order as it is filled in. The rows are the phone's own until the server has drawn them; what somebody
 * else has written meanwhile replaces them only if the user wants it so.
 */
export function useBill(orderCode: string) {
  const draft = useDraft('bill', orderCode, {
    /** What the server had when the rows were taken from there. */
    of: '',
    rows: {} as Record<string, BillRow[]>,
  })
  const form = draft.content
  const bill = useLoad(() => getSubmitBefore({ orderCode }))

  const sections = computed(() =>
    (bill.data ? sectionsOf(bill.data) : []).map((section) =>
      isTold(section) ? section : { ...section, values: form.rows[section.name] ?? [] },
    ),
  )
  const mine = () => answersOf(sendable(sections.value))

  /** Takes the server's newest state. Answers false as long as the user hasn't decided whose words hold. */
  async function take(fresh: AcceptanceBill): Promise<boolean> {
    const there = sectionsOf(fresh)
    const stored = answersOf(there)
    const untouched = !form.of || mine() === form.of
    if (form.of !== stored && !untouched && mine() !== stored) {
      const { confirm, left } = await confirmBox({
        title: '验收单已在别处修改',
        content: '您在这部手机上填写的内容还没有提交，请选择保留哪一份。',
        cancelText: '使用最新内容',
        confirmText: '保留我的填写',
      })
      if (left) return false
      if (!confirm) form.rows = {}
    } else if (untouched && form.of !== stored) form.rows = {}
    for (const section of there)
      if (!isTold(section) && !form.rows[section.name]) form.rows[section.name] = edited(section)
    form.of = stored
    return true
  }
  watch(
    () => bill.data,
    (fresh) => fresh && void take(fresh),
  )

  /** The server has these rows now. */
  function stored() {
    form.of = mine()
    draft.done()
  }
  return { bill, sections, take, stored }
}
