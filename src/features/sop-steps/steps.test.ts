/*
 * Checks the functions that turn a step's content into editable entries and back, and those that
 * choose where the user goes. The first test follows answers from the template through editing to
 * the encoded request. The others work on small hand-made values: photos shared between fields,
 * finished and open steps, and records with empty kinds.
 */
import { expect, it } from 'vitest'
import { STEP, type ImplementOption, type StepFeedback } from '@/api/records/classicSop'
import { decodeStep, encodeStep } from '@/lib/stepCodec'
import { around, changeFiles, entriesIn, filledIn, guidanceOf, wayIn } from './steps'

// Fields that the app doesn't know are sent back unchanged.
const options: (ImplementOption & { optionNo: number })[] = [
  {
    implementOption: '旧设备现状',
    guideDescription: '<img src="/p?w=640;h=480">',
    optionNo: 7,
    implementTypeDetailDTOList: [
      { operateType: 10, value: '两块硬盘' },
      {
        operateType: 20,
        fileList: [
          { uid: 'A', fileName: 'a.jpg', url: '/a' },
          { uid: 'B', fileName: 'b.jpg', url: '/b' },
        ],
      },
      { operateType: 99, value: '?' },
    ],
  },
]

it('sends back what came, with what was entered at each place', () => {
  const entered = entriesIn(STEP.implement, { implementType: options })
  entered.work[0]![0]!.text = '三块硬盘'
  // The path belongs to the phone: filledIn copies only chosen fields of a file, so it must not
  // reach the request.
  entered.work[0]![1]!.files.push({
    attachCode: 'C',
    name: 'c.jpg',
    url: '/c',
    path: 'phone:/c.jpg',
    requestId: 'r',
  })
  const [sent] = filledIn(STEP.implement, { implementType: options }, entered).implementType!
  expect(sent).toMatchObject({ guideDescription: '<img src="/p?w=640;h=480">', optionNo: 7 })
  const [words, photos, other] = sent!.implementTypeDetailDTOList
  expect(words).toEqual({ operateType: 10, value: '三块硬盘', fileList: [] })
  // The value is rebuilt from the files: A and B got their codes from uid, C was added, which
  // gives "A,B,C".
  expect(photos).toMatchObject({ value: 'A,B,C', fileLists: [] })
  expect(photos!.fileList![2]).not.toHaveProperty('path')
  // Kind 99 isn't a photo field, so it passes through as text and only gains an empty file list.
  expect(other).toEqual({ operateType: 99, value: '?', fileList: [] })
  // Entries are copies, so editing them must leave the loaded template as it was.
  expect(options[0]!.implementTypeDetailDTOList[0]!.value).toBe('两块硬盘')
  expect(decodeStep(encodeStep(sent!))).toEqual(JSON.parse(JSON.stringify(sent)))
  expect(guidanceOf(sent!.guideDescription)).toBe('<img src="/p?w=640&h=480">')
})

it('takes a photo that is deleted at one place away from all', () => {
  // Each call makes a new object, so the second "/a" can only be matched by its address.
  const photo = (url: string) => ({ attachCode: url, name: `${url}.jpg`, url })
  const [a, b] = [photo('/a'), photo('/b')]
  const entered = [
    [
      { of: '', text: '', files: [a, b] },
      { of: '', text: '', files: [photo('/a')] },
    ],
    [{ of: '', text: '', files: [photo('')] }],
  ]
  // Leaving out a deletes "/a" in the second field too. The photo with an empty address stays,
  // since only files with an address count as deleted.
  changeFiles(entered, entered[0]![0]!, [b])
  expect(entered.flat().map(({ files }) => files.map(({ url }) => url))).toEqual([['/b'], [], ['']])
})

const step = (templateTaskType: 10 | 20 | 30 | 40, finish: boolean) => ({ templateTaskType, finish })

// With every step done, findIndex gives -1, which is raised to 0. Without the right to edit, one
// finished step is enough for the review.
it.each([
  ['the first open step', [step(10, true), step(20, false)], true, { look: 'work', step: 1 }],
  ['the first of all that are done', [step(10, true), step(20, true)], true, { look: 'work', step: 0 }],
  ['the template', [step(20, false), step(10, false)], false, { look: 'preview', step: 0 }],
  ['what was handed in', [step(20, true), step(10, false)], false, { look: 'review', type: 20 }],
] as const)('leads to %s', (_, steps, canEdit, way) => {
  expect(wayIn([...steps], canEdit)).toEqual(way)
})

it('goes through what was handed in both ways, past what is empty', () => {
  const one = { templateTaskName: '', templateTaskType: 10 } as const
  const record: StepFeedback = {
    readTypeFeedbackDTOList: [one],
    implementTypeFeedbackDTOList: [],
    checkTypeFeedbackDTOList: [one],
    improveTypeFeedbackDTOList: [one],
  }
  // Nothing was submitted for the implement kind, so the way from read leads straight to check.
  expect(around(record, STEP.read)).toEqual({ before: undefined, after: STEP.check })
  expect(around(record, STEP.check)).toEqual({ before: STEP.read, after: STEP.improve })
  expect(around(record, STEP.improve)).toEqual({ before: STEP.check, after: undefined })
  // A list that is absent counts as empty.
  expect(around({}, STEP.implement)).toEqual({ before: undefined, after: undefined })
})
