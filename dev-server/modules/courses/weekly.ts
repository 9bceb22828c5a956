/*
 * Serves the weekly exams to the engineers they are addressed to: the paged list, the results with
 * a grade, and the reminder for an exam still to be passed. Everything starts from `weeklyOf`,
 * which keeps the releases that have begun and sorts them newest first. States are never stored
 * but worked out on each request from the attempts and the clock, so they change by themselves
 * when a week ends.
 */
import { UserRole } from '../../../src/lib/roles'
import { getdetailList, getexamLabel, getexamList, recordCheck } from '../../../src/api/courses'
import { EXAM, type WeeklyExam } from '../../../src/api/records/learning'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, page } from '../../on'
import { makerSteps } from '../../scenarios'
import { kindsOf, users } from '../../who'
import { tellOf } from '../notices/messages'
import { hasPassed, triesOf } from './exams'
import { releases, type Release } from './model'
import { publishWeekly } from './samples'

const step = makerSteps('学习')

/** The weekly exams. Without this week's, an engineer gets no orders in the next week. */

const weeklyOf = (userId: string): Release[] =>
  releases
    .filter((one) => !!one.weekly && one.weekly.begin <= now() && one.weekly.for.includes(userId))
    .sort((a, b) => b.weekly!.begin - a.weekly!.begin)

/** The exams that the user must still pass this week. */
export const openWeekly = (userId: string): Release[] =>
  weeklyOf(userId).filter((one) => one.weekly!.end > now() && !hasPassed(userId, one.exam!.id))

const STATES = {
  [EXAM.open]: '待考试',
  [EXAM.failed]: '未通过',
  [EXAM.passed]: '已通过',
  [EXAM.missed]: '未参加',
}

function shown(release: Release, userId: string): WeeklyExam {
  const { begin, end } = release.weekly!
  const mine = triesOf(userId, release.exam!.id)
  // One passed attempt outweighs any failed ones. Failed applies as soon as there is an attempt,
  // even if the week is still running; only without attempts does the end of the week decide
  // between open and missed.
  const state = mine.some(({ passed }) => passed)
    ? EXAM.passed
    : mine.length
      ? EXAM.failed
      : end > now()
        ? EXAM.open
        : EXAM.missed
  // The score is the best attempt, not the latest: 80 followed by 60 shows "80". Without attempts
  // it is empty, because `Math.max` of nothing would be -Infinity.
  return {
    courseReleaseId: release.id,
    courseName: release.name,
    beginTime: date(begin),
    endTime: date(end),
    state,
    stateName: STATES[state],
    score: mine.length ? String(Math.max(...mine.map(({ score }) => score))) : '',
  }
}

on(getexamList, ({ data, user }) => {
  // Pages the releases first, so that only those on the requested page are turned into records.
  const { list, total } = page(weeklyOf(user.id), data)
  return { list: list.map((one) => shown(one, user.id)), total }
})

/**
 * Open exams are left out, so they don't lower the grade before the week is over; missed ones do
 * count.
 */
const results = (userId: string) =>
  weeklyOf(userId)
    .map((one) => shown(one, userId))
    .filter(({ state }) => state !== EXAM.open)

on(getdetailList, ({ data, user }) => page(results(user.id), data))
on(getexamLabel, ({ user }) => {
  const all = results(user.id)
  const passNum = all.filter(({ state }) => state === EXAM.passed).length
  const share = all.length ? passNum / all.length : 0
  // Passing 9 of 10 gives the top grade, 7 of 10 the middle one and 5 of 10 the lowest. No results
  // at all has its own label, so the 0 above is never graded.
  const label = !all.length ? '暂无成绩' : share >= 0.9 ? '优秀' : share >= 0.6 ? '良好' : '待加强'
  return { label, examNum: all.length, passNum }
})

on(recordCheck, ({ user }) => {
  // The newest open exam comes first, as `weeklyOf` has sorted them.
  const [open] = openWeekly(user.id)
  return { isRemind: !!open, remindCode: open ? '2' : '', releaseId: open?.id ?? '' }
})

step('weeklyExam', {
  title: '发布每周一考',
  // Offers only engineers without an open weekly exam, so a person disappears from the choices
  // while one is waiting.
  records: () =>
    users
      .filter(
        (one) =>
          !!one.password && kindsOf(one).includes(UserRole.SERVICE_ENGINEER) && !openWeekly(one.id).length,
      )
      .map(({ id, name }) => ({ id, title: name })),
  run: (id) => {
    const release = publishWeekly([id])
    tellOf(id, 'weeklyExam', release.id, release.name, '请在本周内学完要点并参加考试。')
    return release.id
  },
})
