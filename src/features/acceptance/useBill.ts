import { computed } from 'vue'
import { isTold } from '@/api/records/bill'
import { getSubmitBefore } from '@/api/acceptance'
import type { AcceptanceBill, BillRow, BillSection } from '@/api/records/acceptance'
import { useLoad } from '@/lib/load'
import { useShared } from '@/session/shared'
import { edited, named } from './answers'

export const sectionsOf = ({ content }: AcceptanceBill): BillSection[] =>
  ((JSON.parse(content || '{}') as { itemList?: BillSection[] }).itemList ?? []).filter(Boolean)

/** The rows by the names of their sections. */
type Rows = Record<string, BillRow[]>

/** The form of an order's acceptance bill, which several people can fill in at the same time. */
export function useBill(orderCode: string) {
  const bill = useLoad(() => getSubmitBefore({ orderCode }))
  const stored = computed(() => (bill.data ? sectionsOf(bill.data) : []))

  /** The label of a field for the user, with the number of its row if there are several. */
  function labelOf({ uid }: BillRow, field: string): string | undefined {
    for (const { name, fields, values } of stored.value) {
      const place = named(name, values).findIndex((row) => row.uid === uid)
      const label = fields.find(({ value }) => value === field)?.name
      if (place >= 0 && label) return values.length > 1 ? `第${place + 1}项的${label}` : label
    }
  }
  const form = useShared<Rows>(
    'billRows',
    orderCode,
    () =>
      bill.data &&
      Object.fromEntries(
        stored.value.filter((one) => !isTold(one)).map((section) => [section.name, edited(section)]),
      ),
    {
      both(owner, field, theirs) {
        const label = labelOf(owner as BillRow, field)
        return label && `${label}：同事${typeof theirs === 'string' ? `填的是“${theirs}”` : '刚改过'}`
      },
      kept: (part, isOwn) =>
        (part as BillRow).uid
          ? isOwn
            ? '同事删除了您改过的一项，它还在；不需要的请删除'
            : '同事修改了您删除的一项，所以它还在；仍不需要的请再次删除'
          : undefined,
    },
  )
  const sections = computed(() =>
    stored.value.map((section) =>
      isTold(section) ? section : { ...section, values: form.content[section.name] ?? [] },
    ),
  )
  return { bill, sections, form }
}
