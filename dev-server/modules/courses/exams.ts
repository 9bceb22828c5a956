/*
 * Decides who may take an exam, marks what is handed in, and shows results and correct answers.
 * Attempts are stored in `tries` with their score and verdict; the state of an exam, the attempts
 * left and the expiry of a certificate are worked out from them on request. `examState` is the
 * centre: starting and submitting both refuse with the reason it gives, and `showsAnswers` builds
 * on it. Starting stores nothing, so only `submitExam` uses up an attempt.
 */
import { examAnalysis, examResultInfo, prepareExam, startExam, submitExam } from '../../../src/api/courses'
import {
  EXAM,
  LEARN,
  type ExamRecord,
  type ExamResult,
  type ExamState,
  type Question,
} from '../../../src/api/records/learning'
import { date } from '../../../src/lib/date'
import { DAY } from '../../../src/lib/time'
import { now } from '../../clock'
import { on, refuse } from '../../on'
import { collection } from '../../store'
import { earned } from '../community'
import { personFor } from '../people'
import { releaseOfExam, type Asked, type ExamOf, type Release } from './model'
import { learnStateOf } from './progress'

/** An attempt at an exam. */
export interface Tried {
  id: string
  examId: string
  userId: string
  /** The ids of the chosen options, joined by ",", by the question's id. */
  answers: Record<string, string>
  score: number
  passed: boolean
  time: number
}

export const tries = collection<Tried>('examTries')
/** Additional attempts that the maker has allowed. */
const more = collection<{ id: string; count: number }>('examExtraTries')

/**
 * Newest first, which callers rely on when they take the first entry or the first pass. The sort
 * is stable, so after `reverse` the later one of two attempts with the same time comes first.
 */
export const triesOf = (userId: string, examId: string): Tried[] =>
  tries
    .filter((one) => one.userId === userId && one.examId === examId)
    .reverse()
    .sort((a, b) => b.time - a.time)

/** The expiry date of the certificate from a passed exam; 0 if it doesn't expire. */
export function holdsUntil({ certificate }: Release, { time }: Tried): number {
  if (!certificate?.months) return 0
  const end = new Date(time)
  // `setMonth` carries over into later years, and also into the next month if the day doesn't
  // exist there: six months after 31 August end in early March.
  end.setMonth(end.getMonth() + certificate.months)
  return end.getTime()
}

/** The time before its expiry in which a certificate can be renewed. */
const RENEWAL = 30 * DAY
export function endsSoon(release: Release, got: Tried): boolean {
  const until = holdsUntil(release, got)
  // Without `!!until`, a certificate that never expires, with 0 as its end, would count as due.
  // The result stays true after the expiry: 20 days left or 5 days over are both due, 40 days left
  // are not.
  return !!until && until - RENEWAL < now()
}

/** The attempts that count. When a certificate must be renewed, its exam starts again with all attempts. */
function countingTries(userId: string, release: Release, exam: ExamOf): Tried[] {
  const all = triesOf(userId, exam.id)
  // The list runs from new to old, so the cut drops the due pass and everything before it. Of a
  // failure, a due pass and an older failure, only the first is left; if the due pass is the
  // newest, the exam is open again.
  const over = all.findIndex((one) => one.passed && endsSoon(release, one))
  return over < 0 ? all : all.slice(0, over)
}

const extraId = (userId: string, examId: string) => `${userId} ${examId}`
export function allowAnother(userId: string, examId: string): void {
  const id = extraId(userId, examId)
  more.add({ id, count: (more.get(id)?.count ?? 0) + 1 })
}

/**
 * An exam with 3 attempts and 1 additional one leaves 1 after three tries. The result never falls
 * below 0.
 */
const left = (userId: string, exam: ExamOf, tried: number) =>
  Math.max(0, exam.tries + (more.get(extraId(userId, exam.id))?.count ?? 0) - tried)

/**
 * Counts expired passes too, unlike `examState`, so renewing a certificate doesn't look like a
 * first pass.
 */
export const hasPassed = (userId: string, examId: string): boolean =>
  !!tries.find((one) => one.passed && one.userId === userId && one.examId === examId)

/**
 * Null means that the release has no exam. Visitors see the full number of attempts but are asked
 * to log in; after a pass that still counts, no attempts are left.
 */
export function examState(release: Release, userId?: string): ExamState | null {
  const { exam } = release
  if (!exam) return null
  const mine = userId ? countingTries(userId, release, exam) : []
  const passed = mine.some((one) => one.passed)
  const availableCount = passed ? 0 : userId ? left(userId, exam, mine.length) : exam.tries
  const unableToExamReason = userId ? whyNot(release, exam, userId, passed, availableCount) : '请先登录'
  return {
    examId: exam.id,
    examName: exam.name,
    state: passed ? EXAM.passed : mine.length ? EXAM.failed : EXAM.open,
    availableCount,
    ableToExam: !unableToExamReason,
    unableToExamReason,
    mayAskForMore: unableToExamReason === USED_UP,
  }
}

/** The correct answers are shown only when no further attempt is possible. */
function showsAnswers(release: Release & { exam: ExamOf }, userId: string): boolean {
  // Since `examState` ignores attempts from before a due renewal, the answers are hidden again
  // once a certificate has to be renewed.
  const isClosed = !!release.weekly && release.weekly.end < now()
  const { state, availableCount } = examState(release, userId)!
  return isClosed || state === EXAM.passed || !availableCount
}

/**
 * `examState` compares its reason with this very text to set `mayAskForMore`.
 */
const USED_UP = '考试次数已用完，可申请再考一次'
/**
 * The first obstacle wins, so the order matters: running out of attempts is reported only when
 * nothing else stands in the way, and only then can another attempt be asked for.
 */
function whyNot(release: Release, exam: ExamOf, userId: string, passed: boolean, left: number): string {
  if (passed) return '您已通过该考试'
  if (exam.opens && exam.opens > now()) return `考试将于${date(exam.opens, 'M月d日 hh:mm')}开放`
  if (release.weekly && release.weekly.end < now()) return '考试已截止'
  if (learnStateOf(release, userId) !== LEARN.done) return '请先学完全部课程再参加考试'
  return left ? '' : USED_UP
}

const scoreOf = (questions: Asked[]) => questions.reduce((sum, { score }) => sum + score, 0)
/** The exam is passed with 60% of the points. */
const passScoreOf = ({ questions }: ExamOf) => Math.ceil(scoreOf(questions) * 0.6)

const recordShown = ({ id, time, score, passed }: Tried): ExamRecord => ({
  engineerExamRecordId: id,
  submitTime: date(time),
  score,
  stateName: passed ? '已通过' : '未通过',
})

on(prepareExam, ({ data, user }) => {
  const release = releaseOfExam(data.examId)
  const { exam } = release
  return {
    ...examState(release, user.id)!,
    courseReleaseId: release.id,
    questionNum: exam.questions.length,
    totalScore: scoreOf(exam.questions),
    passScore: passScoreOf(exam),
    introduction: `<p>共 ${exam.questions.length} 题，包含单选题、多选题和判断题。多选题选错或漏选不得分。</p><p>考试不限时间，中途离开会保留已作答的内容，交卷后才计入考试次数。</p>`,
    recordList: triesOf(user.id, exam.id).map(recordShown),
  }
})

/** A question without the correct answers, which are only shown after the exam. */
const asked = ({ questionId, questionType, title, score, optionList }: Asked): Question => ({
  questionId,
  questionType,
  title,
  score,
  optionList,
})

on(startExam, ({ data, user }) => {
  const release = releaseOfExam(data.examId)
  const { ableToExam, unableToExamReason } = examState(release, user.id)!
  if (!ableToExam) refuse(unableToExamReason)
  const { id, name, questions } = release.exam
  return { examId: id, examName: name, questionList: questions.map(asked) }
})

/**
 * Makes answers comparable as text: "D,B,A" becomes "A,B,D", and no choice becomes "". The key in
 * `right` has to be written in the same sorted form.
 */
const inOrder = (answer: string) => answer.split(',').filter(Boolean).sort().join(',')

/** Stores and marks an attempt. */
export function tryExam(userId: string, exam: ExamOf, given: Record<string, string>): Tried {
  // Goes by the exam's own questions: one left out is stored as "", and answers to unknown
  // questions are dropped.
  const answers = Object.fromEntries(
    exam.questions.map(({ questionId }) => [questionId, inOrder(given[questionId] ?? '')]),
  )
  // There are no partial points; the whole set of options must match. The pass mark is rounded up,
  // so out of 27 points 16.2 become 17.
  const right = exam.questions.filter((one) => answers[one.questionId] === one.right)
  const score = scoreOf(right)
  return tries.add({
    examId: exam.id,
    userId,
    answers,
    score,
    passed: score >= passScoreOf(exam),
    time: now(),
  } as Tried)
}

on(submitExam, ({ data, user }) => {
  const release = releaseOfExam(data.examId)
  // Checked again, because the exam may have closed or the attempts may have been used up since it
  // was started.
  const { ableToExam, unableToExamReason } = examState(release, user.id)!
  if (!ableToExam) refuse(unableToExamReason)
  // If a question occurs twice, its last answer counts.
  const answers = Object.fromEntries(data.answerList.map(({ questionId, answer }) => [questionId, answer]))
  return { engineerExamRecordId: tryExam(user.id, release.exam, answers).id }
})

on(examResultInfo, ({ data, user }): ExamResult => {
  const one = tries.get(data.engineerExamRecordId) ?? refuse('该考试记录不存在')
  // Called only for its check that the user may see this person; the result isn't needed.
  personFor(user, one.userId)
  const release = releaseOfExam(one.examId)
  const { exam } = release
  return {
    ...recordShown(one),
    examId: exam.id,
    examName: exam.name,
    courseReleaseId: release.id,
    totalScore: scoreOf(exam.questions),
    passScore: passScoreOf(exam),
    questionNum: exam.questions.length,
    rightNum: exam.questions.filter(({ questionId, right }) => one.answers[questionId] === right).length,
    availableCount: examState(release, one.userId)!.availableCount,
    showsAnswers: showsAnswers(release, one.userId),
    certificateName: one.passed && release.certificate ? release.name : '',
  }
})

/** The newest attempt with the correct answers. Without an attempt there are none. */
on(examAnalysis, ({ data, user }) => {
  const person = personFor(user, data.userId)
  const release = releaseOfExam(data.examId)
  const { exam } = release
  // Looks at all attempts, including those that no longer count after a renewal has become due.
  const [last] = triesOf(person.id, exam.id)
  if (!last) refuse('交卷后才能查看答案解析')
  if (!showsAnswers(release, person.id)) refuse('考试通过或次数用完后才能查看答案解析')
  return {
    examName: exam.name,
    questionList: exam.questions.map((one) => {
      const answer = last.answers[one.questionId] ?? ''
      return {
        ...asked(one),
        answer,
        rightAnswer: one.right,
        isRight: answer === one.right,
        analysis: one.why,
      }
    }),
  }
})

// Passing an exam earns points only once.
earned.set('22', (userId, examId) => hasPassed(userId, examId))
