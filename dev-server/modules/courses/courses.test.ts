/*
 * Plays through learning, exams and certificates by calling the API as different accounts, from
 * the first lesson to the renewal of a certificate. `learnAll` meets the condition for an exam and
 * `hand` then starts and submits it, so a test calls them in this order unless the lessons are
 * already done. Time passes through `moveClock`, and what the maker does is triggered through
 * `turn`.
 */
import { DAY } from '../../../src/lib/time'
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { addPoints } from '../../../src/api/community'
import {
  getCoursePacDetail,
  getMustOrderCert,
  addAttachLearnTime,
  countNotPassBasicCert,
  courseDetail,
  examAnalysis,
  prepareExam,
  startExam,
  submitExam,
  validList,
  recordCheck,
  getMyExamPage,
} from '../../../src/api/courses'
import { EXAM } from '../../../src/api/records/learning'
import { moveClock } from '../../clock'
import { as } from '../../call'
import { reset } from '../../scenarios'
import { ask, playServer, turn } from '../../testing'
import { messages } from '../notices/messages'
import { releaseOfExam } from './model'

/**
 * This account belongs to user 100001, the id that the tests pass wherever a user id is needed.
 */
const account = '13900000001'
const engineer = as(account)

beforeAll(() => playServer())
// The tests leave attempts and learning progress behind, which would change the counts that the
// next test expects.
beforeEach(() => reset())

/** Finishes all lessons of a course. */
async function learnAll(courseReleaseId: string, who = engineer) {
  // Each attachment is reported with its full duration, which is what makes a lesson count as
  // learned. The release must have an exam, because its id is returned.
  const { courseList, exam } = await who(getCoursePacDetail, { courseReleaseId })
  for (const { courseId } of courseList)
    for (const { attachId, duration } of (await who(courseDetail, { id: courseId })).attachList)
      await who(addAttachLearnTime, { attachId, learnTime: duration })
  return exam!.examId
}

/** Answers the first questions correctly, and leaves out the others. */
async function hand(examId: string, right: string[], who = engineer) {
  const { questionList } = await who(startExam, { examId })
  // Neither the key nor the explanation of an answer may reach the client before the exam is
  // handed in.
  expect(JSON.stringify(questionList)).not.toMatch(/right|why/)
  const answerList = right.map((answer, index) => ({
    questionId: questionList[index]!.questionId,
    answer,
  }))
  return who(submitExam, { examId, answerList })
}

test('a certificate follows from its exam, which follows from what was learned', async () => {
  const examId = 'KS1002'
  const open = await engineer(countNotPassBasicCert)
  await expect(engineer(startExam, { examId })).rejects.toThrow('请先学完全部课程')
  const { attachList } = await engineer(courseDetail, { id: 'KC10021' })
  // Eight units of learning time in one attachment are a beginning only, so the exam must stay
  // closed.
  await engineer(addAttachLearnTime, { attachId: attachList[0]!.attachId, learnTime: 8 })
  await expect(engineer(startExam, { examId })).rejects.toThrow('请先学完全部课程')
  await learnAll('KC1002')

  // All lessons are learned here, but without an attempt there is nothing to analyse.
  await expect(engineer(examAnalysis, { examId, userId: '100001' })).rejects.toThrow('交卷后')
  // The second answer lacks D and the third is missing, so only one question scores and the
  // attempt fails. It uses up one of three attempts, which leaves two.
  await hand(examId, ['B', 'A,B'])
  const passed = { operateType: '22', isAdd: '1', labelNo: examId } as const
  expect(await engineer(addPoints, passed)).toBe(false)
  expect(await engineer(prepareExam, { examId })).toMatchObject({ state: EXAM.failed, availableCount: 2 })
  // The order of several answers doesn't matter.
  await hand(examId, ['B', 'D,B,A', 'B'])
  expect(await engineer(prepareExam, { examId })).toMatchObject({ state: EXAM.passed, ableToExam: false })
  // The first call earns the points for the passed exam, and the second shows that they can't be
  // earned twice.
  expect([await engineer(addPoints, passed), await engineer(addPoints, passed)]).toEqual([true, false])
  expect(await engineer(countNotPassBasicCert)).toBe(open - 1)
  expect((await engineer(validList)).map(({ certificateName }) => certificateName)).toContain('客户服务规范')

  const asked = {
    pageNum: 1,
    pageSize: 20,
    keyword: '',
    courseLevel: '',
    circleNo: '',
    searchType: EXAM.passed,
  }
  const ofEngineer = { ...asked, examType: '2', engineerId: '100001' }
  const { list } = await as('13900000000')(getMyExamPage, ofEngineer)
  expect(list.map(({ courseName }) => courseName)).toContain('客户服务规范')
  await expect(as('13900000005')(getMyExamPage, ofEngineer)).rejects.toThrow('无权')
})

test('what belongs to a circle is learned by its members alone', async () => {
  const id = 'KC20011'
  const { attachId } = (await engineer(courseDetail, { id })).attachList[0]!
  const stranger = as('13900000005')
  await expect(stranger(courseDetail, { id })).rejects.toThrow('圈子')
  await expect(stranger(addAttachLearnTime, { attachId, learnTime: 5 })).rejects.toThrow('圈子')
  // Here the refusal shows in the reply, whose `data` is null, and not as a thrown error.
  expect(await ask(courseDetail, { id }, {})).toMatchObject({ data: null })
})

test('tries run out until the maker allows another; what is over has to be earned again', async () => {
  await expect(engineer(startExam, { examId: 'KS1006' })).rejects.toThrow('考试次数已用完')
  // The record names user and exam, separated by a blank.
  await turn('step', { step: 'anotherTry', record: '100001 KS1006' })
  await hand('KS1006', ['B', 'A,B,D', 'B', 'B', 'A'])
  // This exam has not opened yet, and that reason is given before unfinished lessons or used
  // attempts are looked at.
  await expect(engineer(startExam, { examId: 'KS1005' })).rejects.toThrow('开放')
  const open = await engineer(countNotPassBasicCert)
  moveClock(760 * DAY)
  expect(await engineer(countNotPassBasicCert)).toBeGreaterThan(open)

  const holder = as('13900000011')
  expect((await holder(validList)).map(({ certificateName }) => certificateName)).not.toContain(
    '高处作业基础',
  )
  // The old pass has expired, so it and everything before it no longer count, and the exam is open
  // again with all three attempts.
  expect(await holder(prepareExam, { examId: 'KS1003' })).toMatchObject({
    state: EXAM.open,
    availableCount: 3,
  })
})

test('before its end a certificate is announced, and can be renewed while it still holds', async () => {
  await learnAll('KC1002')
  await hand('KS1002', ['B', 'A,B,D', 'B'])
  // The certificate must still hold on this day but end within the next 30 days, so its expiry has
  // to lie between day 710 and day 740.
  moveClock(710 * DAY)
  await engineer(countNotPassBasicCert)
  // The second request must not send another reminder; the list below is expected to hold exactly
  // one message.
  await engineer(countNotPassBasicCert)
  const told = messages.filter(({ userId, extCode }) => userId === '100001' && extCode === 'KS1002')
  expect(told).toMatchObject([{ title: '证书即将到期' }])
  const until = async () =>
    (await engineer(validList)).find(({ certificateName }) => certificateName === '客户服务规范')?.validTime
  const before = await until()
  // Renewal needs the exam alone; the lessons stay learned.
  await hand('KS1002', ['B', 'A,B,D', 'B'])
  // Comparing the texts is enough, since dates written as yyyy-MM-dd sort by time.
  expect((await until())! > before!).toBe(true)
})

test('who has to take the exam of the week is reminded until he has passed it', async () => {
  expect(await engineer(recordCheck, { userAccount: account })).toMatchObject({ isRemind: false })
  await turn('step', { step: 'weeklyExam', record: '100001' })
  const { releaseId } = (await engineer(recordCheck, { userAccount: account }))!
  expect((await engineer(getMustOrderCert))[0]).toMatchObject({ id: releaseId, stateName: '待学习' })
  // The weekly release was given to one engineer; for anybody else it doesn't exist.
  await expect(as('13900000011')(getCoursePacDetail, { courseReleaseId: releaseId })).rejects.toThrow(
    '不存在',
  )

  const examId = await learnAll(releaseId)
  const { questionList } = await engineer(startExam, { examId })
  const all = questionList.map(({ optionList }) => optionList.map(({ optionId }) => optionId))
  // Answering A throughout is meant to fail; `all` only supplies the number of questions.
  await hand(
    examId,
    all.map(() => 'A'),
  )
  // While another attempt is possible, the correct answers stay hidden.
  const answers = { examId, userId: '100001' }
  await expect(engineer(examAnalysis, answers)).rejects.toThrow('考试通过或次数用完后')
  // The key comes straight from the model, because the API still withholds it at this point.
  const right = releaseOfExam(examId).exam.questions.map((one) => one.right)
  await hand(examId, right)
  const { questionList: told } = await engineer(examAnalysis, answers)
  expect(told.map(({ rightAnswer }) => rightAnswer)).toEqual(right)
  expect(await engineer(recordCheck, { userAccount: account })).toMatchObject({ isRemind: false })
})
