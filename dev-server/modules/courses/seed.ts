/*
 * Fills the course module with a plausible past: releases are published, then people sign up,
 * learn and answer exams through the same functions that the module uses, with the clock set back
 * by `at`. Order matters: samples are published before anybody learns them, and `learnAll`
 * precedes `answer` wherever an exam is taken. The favourites are a seed of their own that builds
 * on `courses`. Separately, a scenario step grants one more attempt to people whose exam state
 * shows that they have none left.
 */
import { UserRole } from '../../../src/lib/roles'
import { EXAM, LEARN } from '../../../src/api/records/learning'
import { DAY } from '../../../src/lib/time'
import { changeActionState } from '../../../src/api/courses'
import { as } from '../../call'
import { at, now } from '../../clock'
import { seed, makerSteps } from '../../scenarios'
import { kindsOf, users, who } from '../../who'
import { tellOf } from '../notices/messages'
import { allowAnother, examState, triesOf, tryExam } from './exams'
import { offered, releaseAt, releaseOfExam, releases, type ExamOf, type Release } from './model'
import { learn, learnStateOf, signUp } from './progress'
import { publish, publishWeekly, SAMPLES } from './samples'

const step = makerSteps('学习')

/**
 * Signs the user up and then learns the given share of each lesson. A share of 0 leaves the user
 * signed up with nothing learned.
 */
function learnAll(userId: string, { id, courses }: Release, share = 1): void {
  signUp(userId, id)
  for (const lesson of courses.flatMap(({ lessons }) => lessons))
    if (share) learn(userId, lesson, lesson.seconds * share)
}

/** Answers all questions of an exam, `right` of them correctly. */
function answer(userId: string, exam: ExamOf, right: number): void {
  const given = exam.questions.map((one, index) => {
    // Picks any option that isn't among the right ones. The `!` requires that every question has
    // such an option, even when all answers are to be correct, because this runs before `right` is
    // looked at.
    const wrong = one.optionList.find(({ optionId }) => !one.right.includes(optionId))!
    // The first `right` questions get the correct answer: with 2, those at index 0 and 1 do, and
    // the rest get a wrong one.
    return [one.questionId, index < right ? one.right : wrong.optionId]
  })
  tryExam(userId, exam, Object.fromEntries(given) as Record<string, string>)
}

const pass = (userId: string, release: Release, daysAgo: number) =>
  at(now() - daysAgo * DAY, () => {
    learnAll(userId, release)
    answer(userId, release.exam!, 5)
  })

seed('courses', ['accounts', 'people'], () => {
  SAMPLES.forEach(publish)
  const basics = ['KC1001', 'KC1002', 'KC1003'].map((id) => releaseAt(id))
  // Most people have still one or two mandatory exams to take.
  users.all().forEach(({ id, roleList }, index) => {
    // The position in the user list decides how many basics are passed: index 4 passes only
    // KC1001, 94 days ago, and index 5 passes KC1001 and KC1002, 95 days ago. Users without roles
    // are skipped but still count as a position.
    if (roleList.length) basics.slice(0, index % 3).forEach((one) => pass(id, one, 90 + index))
  })

  const engineers = users
    .filter((one) => !!one.password && kindsOf(one).includes(UserRole.SERVICE_ENGINEER))
    .map(({ id }) => id)
  // Runs from the oldest week to the latest; the last one is published seven days ago, so none is
  // published at the present time here.
  const weeks = [5, 4, 3, 2, 1].map((ago) =>
    at(now() - ago * 7 * DAY, () => {
      const release = publishWeekly(engineers)
      engineers.forEach((id, index) => {
        // From time to time somebody misses an exam, or fails.
        if ((ago + index) % 4 === 3) return
        learnAll(id, release)
        // For the engineer at index 0, five weeks ago gives 5 % 4 = 1 and two correct answers,
        // while three weeks ago gives 3, so he has already left above without learning anything.
        answer(id, release.exam!, (ago + index) % 4 === 1 ? 2 : 5)
      })
      return release
    }),
  )
  // All five releases share one array of ids, so a change made through one of them would show in
  // the others.
  for (const release of weeks) release.weekly!.for = engineers

  // Three engineers who are in the middle of their courses.
  for (const [phone, offset] of [
    ['13900000001', 0],
    ['13900000011', 1],
    ['13900000012', 2],
  ] as const) {
    const { id } = who(phone)!
    const of = (code: string) => releaseAt(code)
    // With 0.4, a lesson of 600 seconds counts 240 seconds as learned.
    at(now() - 20 * DAY, () => learnAll(id, of('KC2001'), 0.4))
    at(now() - 18 * DAY, () => learnAll(id, of('KC2004')))
    at(now() - 16 * DAY, () => learnAll(id, of('KC2007'), 0))
    at(now() - 15 * DAY, () => {
      learnAll(id, of('KC2012'))
      // The three engineers get 2, 3 and 4 answers right.
      answer(id, of('KC2012').exam!, 2 + offset)
    })
    at(now() - 9 * DAY, () => learnAll(id, of('KC1005')))
    // His only attempt has failed.
    if (!offset)
      at(now() - 5 * DAY, () => {
        learnAll(id, of('KC1006'))
        answer(id, of('KC1006').exam!, 1)
      })
    if (offset) pass(id, of('KC1004'), 30 * offset)
  }
  // A certificate that has expired, and must be earned again.
  pass(who('13900000011')!.id, releaseAt('KC1003'), 380)
})

/** 13900000001 has all courses among his favourites. */
seed('keptCourses', ['courses'], async () => {
  // Spread into each request below, so all favourites are set with the same action.
  const keep = { actionType: 2, actionState: 1 } as const
  for (const { courses } of offered())
    for (const { id: courseId } of courses) await as('13900000001')(changeActionState, { courseId, ...keep })
})

// Allows another attempt to people who have used all theirs.
step('anotherTry', {
  title: '允许再考一次',
  // Pairs each release with each user. A release without an exam yields no state and drops out in
  // the filter, which is why the mapping may rely on `release.exam`.
  records: () =>
    [...offered(), ...releases.filter(({ weekly }) => !!weekly)].flatMap((release) =>
      users
        .filter(({ id }) => {
          const { state, availableCount } = (release.exam && examState(release, id)) || {}
          // All three must hold: the exam is failed, no attempt is left, and the course itself is
          // finished.
          return state === EXAM.failed && !availableCount && learnStateOf(release, id) === LEARN.done
        })
        .map(({ id, name }) => ({ id: `${id} ${release.exam!.id}`, title: `${name} · ${release.name}` })),
    ),
  run: (id) => {
    // Reverses the id built in `records`, so neither the user id nor the exam id may contain a
    // space.
    const [userId = '', examId = ''] = id.split(' ')
    allowAnother(userId, examId)
    const { exam } = releaseOfExam(examId)
    tellOf(userId, 'exam', examId, '可以再考一次', `“${exam.name}”已为您增加一次机会，请复习后再考。`)
    return triesOf(userId, examId).length
  },
})
