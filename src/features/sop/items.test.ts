/*
 * Checks how a step's photos are summed up, which steps the camera gets, and where the next photo
 * belongs. Small builders fill in just the fields that the functions read. The last case runs the
 * same steps through `nextItemOf` and `isProven`, which share the rule for missing photos but
 * differ on films.
 */
import { expect, it, vi } from 'vitest'
import type { SopFile, SopItem, SopTask } from '@/api/records/sop'
import { cameraStepsOf, isProven, nextItemOf, summaryOf } from './items'

vi.mock('@/features/media', () => ({}))

/**
 * `retakeNum` must be 0 by default: a last photo with any other value, even undefined, counts as
 * missing.
 */
const file = (initialResult: SopFile['initialResult'], more: Partial<SopFile> = {}) =>
  ({ initialResult, retakeNum: 0, waitReviewNum: 0, ...more }) as SopFile
const item = (fields: Partial<SopItem>) => ({ fileList: [], notApplicableFlag: '0', ...fields }) as SopItem

// A null result is skipped, so two passes and one unchecked file still pass. A running check in an
// order that is over gives no text, because not all known results are passes.
it.each([
  ['nothing yet', [], false, undefined],
  ['all passed, one unchecked', [file(1), file(1), file(null)], false, '通过'],
  ['one under way', [file(1), file(0)], false, '检查中...'],
  ['one under way in an order that is over', [file(1), file(0)], true, undefined],
  [
    'two to be taken again, one at risk',
    [file(2, { retakeNum: 1 }), file(2, { retakeNum: 1 }), file(3, { waitReviewNum: 1 })],
    false,
    '2张需重拍',
  ],
  ['one at risk', [file(3, { waitReviewNum: 1 }), file(1)], false, '1张有风险'],
] as const)('sums up a step with %s', (_, fileList, over, text) =>
  expect(summaryOf(item({ fileList: [...fileList] }), over)?.text).toBe(text),
)

it('gives the camera the steps that take photos and are still asked for', () => {
  const tasks = [
    {
      id: 't1',
      templateTaskName: '安装',
      itemList: [
        item({ id: 'video only', imageFeedbackState: '2' }),
        item({ id: 'photos', imageFeedbackState: '1' }),
        item({ id: 'not there', imageFeedbackState: '1', notApplicableFlag: '1' }),
        item({ id: 'both', imageFeedbackState: '3' }),
      ],
    },
  ] as SopTask[]
  const steps = cameraStepsOf(tasks, { pageType: '4' })
  expect(steps.map(({ params }) => params?.itemId)).toEqual(['photos', 'both'])
})

it('photos go on where one is missing or was refused', () => {
  const step = (id: string, feedbackRequiredFlag: '0' | '1', ...fileList: SopFile[]) =>
    item({ id, imageFeedbackState: '1', feedbackRequiredFlag, fileList })
  const refused = file(2, { retakeNum: 1 })
  const next = (itemList: SopItem[], ...taken: string[]) =>
    nextItemOf(
      [{ id: 't', itemList } as SopTask],
      taken.map((typeId) => ({ typeId })),
    )?.id
  const steps = [step('a', '1', refused, file(1)), step('b', '0'), step('c', '1', refused), step('d', '1')]
  // Without photos on the phone, b, c and d are missing; a isn't, as its last file is fine. c
  // comes first because b is optional, and with nothing left the first step, a, is the fallback.
  expect([next(steps), next(steps, 'c'), next(steps, 'c', 'd'), next(steps, 'b', 'c', 'd')]).toEqual([
    'c',
    'd',
    'b',
    'a',
  ])
  const proven = (itemList: SopItem[], ...taken: string[]) =>
    isProven(
      [{ id: 't', itemList } as SopTask],
      taken.map((typeId) => ({ typeId })),
    )
  const film = item({ id: 'e', imageFeedbackState: '2', feedbackRequiredFlag: '1' })
  // b never blocks, being optional. The film e does, though `nextItemOf` would pass over it.
  expect([proven(steps, 'c'), proven(steps, 'c', 'd'), proven([...steps, film], 'c', 'd')]).toEqual([
    false,
    true,
    false,
  ])
})
