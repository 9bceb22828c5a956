/*
 * Checks how a message's text is cut into segments, that emoji codes and pictures match, and how
 * times are worded in the chat. Hooks registered in the middle of the file hold the date at one
 * moment for each test, so the expected wordings can be written out.
 */
import { MINUTE } from '../time'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import pictures from '@/ui/emoji.json'
import { emojiIcon, emojiMap, qvxlinkEmojiMap } from './emoji'
import { parseText } from './text'
import { caculateTimeago, dayOfMessage, formartTimeStamp, formatDateRange } from './time'

const mention = JSON.stringify({ yxAitMsg: { im1: { text: '@Li.+' } } })

// Cutting leaves a plain segment on both sides of a match, even an empty one, hence the bare
// "text:". Empty text returns no segments before `ext` is looked at.
test.each([
  ['[大笑]', undefined, 'text: | emoji:[大笑] | text:'],
  ['到了 [Smile][Ok]', undefined, 'text:到了  | emoji:[Smile] | text: | emoji:[Ok] | text:'],
  ['[smile]', undefined, 'text:[smile]'],
  ['看HTTPS://a.cn/b，好 的', undefined, 'text:看 | link:HTTPS://a.cn/b，好 | text: 的'],
  ['@li.+ 来，@Lii', mention, 'text: | Ait:@li.+ | text: 来，@Lii'],
  ['@li.+', 'not JSON', 'text:@li.+'],
  ['', 'not JSON', ''],
])('"%s" is cut into its pieces', (text, ext, pieces) =>
  expect(
    parseText(text, ext)
      .map(({ type, value }) => `${type}:${value}`)
      .join(' | '),
  ).toBe(pieces),
)

test('every emoji has its picture', () => {
  expect(emojiMap).toMatchObject({ '[睡着]': 'icon-a-65', '[发怒]': 'icon-a-38', '[炸弹]': 'icon-a-64' })
  expect([emojiIcon('[便便]'), emojiIcon('[救护车]')]).toEqual(['icon-a-70', 'icon-a-68'])
  expect(qvxlinkEmojiMap).toMatchObject({ '[TearingUp]': 'emoji-tearingUp', '[666]': 'emoji-666' })
  const icons = [...Object.values(emojiMap), ...Object.values(qvxlinkEmojiMap)]
  // Object keys are unique, so equality also means that no two emoji share an icon and no picture
  // is left over.
  expect(Object.keys(pictures).sort()).toEqual(icons.sort())
  expect(icons).toHaveLength(176)
})

// Months count from 0: this is 20 December, 09:05 exactly, so one millisecond less already falls
// into 09:04.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 11, 20, 9, 5), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

// Elapsed time and calendar day are judged separately: 9 hours and 6 minutes ago is 23:59, so it
// reads as hours in one form and as yesterday in the others. At exactly three days the first form
// turns to a date.
test.each([
  [-1, '刚刚', '09:05', '09:05'],
  [MINUTE - 1, '刚刚', '09:04', '09:04'],
  [MINUTE, ' 1分钟前', '09:04', '09:04'],
  [9 * 60 * MINUTE + 6 * MINUTE, ' 9小时前', '昨天 23:59', '昨天'],
  [1440 * MINUTE, ' 1天前', '昨天 09:05', '昨天'],
  [3 * 1440 * MINUTE, '2026-12-17 09:05:00', '12月17日 09:05', '12月17日'],
  [400 * 1440 * MINUTE, '2025-11-15 09:05:00', '2025年11月15日 09:05', '2025年11月15日'],
])('%s ms ago reads “%s”, “%s”, “%s”', (passed, ago, above, inList) => {
  const time = Date.now() - passed
  expect([caculateTimeago(time), formartTimeStamp(time), dayOfMessage(time)]).toEqual([ago, above, inList])
})

test('dates can be chosen from a hundred years ago until today', () =>
  expect([formatDateRange('start'), formatDateRange('end')]).toEqual(['1926-12-20', '2026-12-20']))
