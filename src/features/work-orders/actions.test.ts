/*
 * Pins down which buttons an order shows, in what sequence, and which of them is the main one.
 * Each case changes a few fields of a default standing, and the resulting buttons are written as
 * one line of text. The whole line is compared, so a button that is missing, added or moved fails
 * the case too.
 */
import { expect, it } from 'vitest'
import { EXIT_CHECK } from '@/api/records/states'
import { actionsOf, type Standing } from './actions'

/**
 * Changes to the record are listed apart from the others because it is nested: a `record` within
 * `more` would replace the merged one entirely.
 */
type Case = [says: string, buttons: string, record: Partial<Standing['record']>, more?: Partial<Standing>]

/**
 * The button for the exit check needs both this and `exits`; neither brings it alone.
 */
const checkable = { qualityInspection: true, exitQualityInspectionState: EXIT_CHECK.waitsByVideo }
const exits = { ishowExitFlag: true }
/**
 * Work counts as done from 100 on; the default of 40 is below that.
 */
const done = { taskProgress: 100 }
/**
 * False means the assistant: `assistPerson` has to be true for the button that finishes the order,
 * so the defaults describe the executor.
 */
const assists = { assistPerson: false }

/** `*` marks the main button; the word in brackets is its action. */
it.each<Case>([
  ['a done order', '', { workStatus: 10 }],
  ['a void order', '', { workStatus: 30 }],
  ['an outsider', '', { isTeamMember: 0 }],
  ['no appointment yet', '*预约(submitYY)', {}, { isShowYY: true }],
  ['a cancellation was reported', '*开始任务(faceSign)', {}, { isShowYY: true, isShowCZ: false }],
  ['before the work', '*开始任务(faceSign)', {}],
  ['before its briefing', '*观看交底培训(briefing) 开始任务(faceSign)', {}, { isFinish: false }],
  ['a cancelled order with a briefing', '*开始任务(faceSign)', {}, { isFinish: false, isShowCZ: false }],
  ['at work without one', '*继续任务(goTodoTask) 签退(sigout)', { isSign: 1 }, { isFinish: false }],
  ['at work', '*继续任务(goTodoTask) 签退(sigout)', { isSign: 1 }],
  ['signed out for today', '*继续任务(faceSign)', { isSign: 1, isSignOut: true }],
  [
    'a survey that the task list knows as begun',
    '*继续任务(goTodoTask) 签退(sigout)',
    { taskType: '2100' },
    { isSigned: true },
  ],
  ['another order that only the task list knows so', '*开始任务(faceSign)', {}, { isSigned: true }],
  [
    'all done, executor',
    '继续任务(goTodoTask) *完成任务(finishBefore) 今日收工(sigout)',
    { isSign: 1 },
    done,
  ],
  ['all done, assistant', '继续任务(goTodoTask) *签退(sigout)', { isSign: 1 }, { ...done, ...assists }],
  [
    'all done, signed out, executor',
    '继续任务(faceSign) *完成任务(finishBefore)',
    { isSign: 1, isSignOut: true },
    done,
  ],
  [
    'all done, signed out, assistant',
    '*继续任务(faceSign)',
    { isSign: 1, isSignOut: true },
    { ...done, ...assists },
  ],
  [
    'this order started the exit check',
    '*完成任务(finishBefore)',
    { isSign: 1, leaveQualityTriggerOrder: 'GD1' },
    done,
  ],
  [
    'the same for a signed-out assistant',
    '',
    { isSignOut: true, leaveQualityTriggerOrder: 'GD1' },
    { ...done, ...assists },
  ],
  [
    'the check can be asked for',
    '*继续任务(goTodoTask) 完工质检(goExitFlag) 签退(sigout)',
    { isSign: 1, ...checkable },
    exits,
  ],
  [
    'and when all is done',
    '继续任务(goTodoTask) *完成任务(finishBefore) 完工质检(goExitFlag)',
    { isSign: 1, ...checkable },
    { ...exits, ...done },
  ],
  [
    'the check is under way',
    '*继续任务(goTodoTask) 签退(sigout)',
    { isSign: 1, ...checkable, exitQualityInspectionState: EXIT_CHECK.silent },
    exits,
  ],
  [
    'the engineer is exempt',
    '*继续任务(goTodoTask) 签退(sigout)',
    { isSign: 1, ...checkable, engineerIsNoCheck: true },
    exits,
  ],
])('%s: %s', (_says, buttons, record, more) => {
  // Later spreads win, so a case overrides the defaults. These alone describe an open order that
  // nobody has signed in on, which gives the single button `*开始任务(faceSign)`. With `isSign: 1` the
  // user is at work, and at 40 percent he gets `goTodoTask` as the main button, followed by
  // `sigout`.
  const standing: Standing = {
    record: {
      workStatus: 20,
      isTeamMember: 1,
      isSign: 0,
      isSignOut: false,
      taskType: '2200',
      workOrderCode: 'GD1',
      leaveQualityTriggerOrder: '',
      engineerIsNoCheck: false,
      qualityInspection: false,
      exitQualityInspectionState: '',
      ...record,
    },
    isShowYY: false,
    isShowCZ: true,
    isSigned: false,
    taskProgress: 40,
    assistPerson: true,
    ishowExitFlag: false,
    isFinish: true,
    ...more,
  }
  // Without any button the joined text is empty, which is what the cases with `''` expect.
  const seen = actionsOf(standing).map(({ act, text, main }) => `${main ? '*' : ''}${text}(${act})`)
  expect(seen.join(' ')).toBe(buttons)
})
