import { getSubmitBefore } from '@/api/acceptance'
import { answerOf, isAnswered, isTold } from '@/api/records/bill'
import type { AcceptanceBill, BillField, BillRow, BillSection } from '@/api/records/acceptance'
import { confirmBox, hideLoading } from '@/platform/feedback'
import { codeIn } from './answers'
import type { SignedBill } from './signing'
import { sectionsOf } from './useBill'

const wordsOf = (row: BillRow | BillField | undefined, field: BillField): string => {
  const answer = row ? answerOf(row, field) : ''
  if (field.type === 'upload') return [answer].flat().filter(Boolean).map(codeIn).join()
  return [answer].flat().join('、').trim()
}
const changed = (name: string, { type }: BillField, before: string, now: string) => {
  if (before === now) return []
  if (type === 'upload') return [`${name}已更换`]
  return [`${name}：${before ? `“${before}”改为` : ''}“${now || '空'}”`]
}

/**
 * Lists the differences between the bill that the user has read and the newest one, in words for him. Photos of the
 * work are ignored, since they may still be uploading.
 */
export const changesIn = (read: BillSection[], now: BillSection[]): string[] =>
  now
    .filter(({ name }) => name !== 'SOP')
    .flatMap((section) => {
      const before = read.find(({ name }) => name === section.name)
      if (isTold(section))
        return section.fields.flatMap((field) => {
          const old = before?.fields.find(({ value }) => value === field.value)
          return changed(field.name, field, wordsOf(old, field), wordsOf(field, field))
        })
      const { values: rows = [] } = before ?? {}
      const isSame = (one: BillRow, other: BillRow) => !one.uid || !other.uid || one.uid === other.uid
      const keyed = (row: BillRow, index: number) =>
        rows.find((one) => one.uid && one.uid === row.uid) ??
        (rows[index] && isSame(rows[index], row) ? rows[index] : undefined)
      const gone = rows.length - section.values.filter((row, index) => keyed(row, index)).length
      return [
        ...section.values.flatMap((row, index) =>
          section.fields
            .filter(isAnswered)
            .flatMap((field) =>
              changed(
                `${section.name}第${index + 1}项的${field.name}`,
                field,
                wordsOf(keyed(row, index), field),
                wordsOf(row, field),
              ),
            ),
        ),
        ...(gone > 0 ? [`${section.name}：删除了${gone}项`] : []),
      ]
    })

/**
 * Loads the newest bill before somebody signs or submits it, since a colleague may have corrected it. If it has
 * changed, the user first reads the differences in a dialog, and `isChanged` is true.
 */
export async function newestBill(
  read: SignedBill,
  options?: { quiet?: boolean },
): Promise<{ found: AcceptanceBill; dic: SignedBill; isChanged: boolean } | undefined> {
  const reply = await getSubmitBefore({ orderCode: read.orderCode }, options)
  if (!reply.ok) return
  const itemList = sectionsOf(reply.data)
  const changes = changesIn(read.itemList, itemList)
  if (changes.length) {
    hideLoading()
    const more = changes.length > 6 ? [`等共${changes.length}处`] : []
    await confirmBox({
      title: '验收单刚被修改，请核对',
      content: [...changes.slice(0, 6), ...more].join('；'),
      confirmText: '知道了',
      showCancel: false,
    })
  }
  return { found: reply.data, dic: { ...read, itemList }, isChanged: !!changes.length }
}
