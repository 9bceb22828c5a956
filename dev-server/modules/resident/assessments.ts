/*
 * Computes the monthly assessment of a resident engineer and lets him read his own. `assess` takes
 * the counts from `countsOf`, turns the grade into manual scores and the counts into automatic
 * ones, and stores everything as one record. The list and the detail read that record and
 * calculate nothing again, which is why later changes to the attendance have no effect.
 */
import { onSitjxDetail, onSitjxList } from '../../../src/api/resident'
import { CLOCK, CLOCKED, type AssessmentDetail, type ScoredItem } from '../../../src/api/records/resident'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { collection } from '../../store'
import {
  attendanceOf,
  clockOf,
  logs,
  monthOf,
  PROBLEM,
  problems,
  residentOf,
  tasksOf,
  type Resident,
} from './model'

/** The assessment of a month. Later changes of the attendance don't affect it. */
type Judged = AssessmentDetail & { userId: string }
/**
 * `userId` serves to check the owner and is removed before a record is sent.
 */
export const assessments = collection<Judged>('residentAssessments')

export const GRADES = ['优秀', '良好', '合格', '待提升'] as const
export type Grade = (typeof GRADES)[number]

/** The numbers for a month ("2027-06") from the records. */
function countsOf(resident: Resident, month: string) {
  // Each day is split into its start and its end, and the counts below are of these halves. A day
  // with both on leave gives 1 in `leaveDay`, a single half 0.5, but a day with both clocks
  // missing counts as 2 in `cardMissingDay`.
  const { userId } = resident
  const days = attendanceOf(resident, month)
  const both = days.flatMap(({ date: day, startType, endType }) => [
    { type: startType, clocked: clockOf(userId, day, CLOCK.in) },
    { type: endType, clocked: clockOf(userId, day, CLOCK.out) },
  ])
  const of = (type: number) => both.filter((one) => one.type === type)
  const inMonth = ({ userId: whose, time }: { userId: string; time: number }) =>
    whose === userId && monthOf(time) === month
  // A clock that was made up later counts as normal. One that was really made counts if its record
  // says so, and that record must exist for the type `clocked`.
  return {
    normalClock:
      of(CLOCKED.clocked).filter(({ clocked }) => clocked!.normal).length + of(CLOCKED.madeUp).length,
    leaveDay: of(CLOCKED.leave).length / 2,
    cardMissingDay: of(CLOCKED.missing).length,
    problemNum: problems.filter(inMonth).length,
    journalNum: logs.filter(inMonth).length,
    taskNum: tasksOf(userId).filter(inMonth).length,
  }
}

/**
 * Manual points aimed at for each grade, out of 57, which is the sum of the three full scores 20,
 * 20 and 17 in `assess`. Change them together.
 */
const TOP = { 优秀: 57, 良好: 52, 合格: 45, 待提升: 34 } satisfies Record<Grade, number>

const sum = (items: ScoredItem[]) => items.reduce((all, { fraction }) => all + Number(fraction), 0)

export function assess(resident: Resident, month: string, grade: Grade): void {
  const counts = countsOf(resident, month)
  // The lost points are split 40, 30 and 30 percent, each share rounded by itself. For 待提升 23
  // points are lost as 9, 7 and 7, which leaves 11, 13 and 10, together 34. The stored score is
  // the sum of the items.
  const lost = 57 - TOP[grade]
  const manualList: ScoredItem[] = [
    {
      performanceAreas: '客户满意度',
      remark:
        '客户安防主管按月打分：响应速度、沟通态度、现场整洁。本月电话回访两次，客户对夜间告警的处理及时性表示认可，并建议把每周巡检结果同步给物业值班室，便于交接班时查看。',
      fraction: 20 - Math.round(lost * 0.4),
    },
    {
      performanceAreas: '重点任务完成质量',
      remark: '反馈完整，照片清晰',
      fraction: 20 - Math.round(lost * 0.3),
    },
    { performanceAreas: '问题处理及知识沉淀', remark: '', fraction: 17 - Math.round(lost * 0.3) },
  ]
  const { cardMissingDay, journalNum, taskNum } = counts
  const closed = problems.filter(
    (one) => one.userId === resident.userId && monthOf(one.time) === month && one.state === PROBLEM.closed,
  ).length
  // These items give at most 15, 10 and 15 points. Sixteen missing clocks still give 0, not a
  // negative score. The last item starts at 9, so three tasks and two closed problems give 14.
  const automaticList: ScoredItem[] = [
    {
      performanceAreas: '出勤',
      remark: `缺卡${cardMissingDay}次，每次扣1分`,
      fraction: Math.max(0, 15 - cardMissingDay),
    },
    {
      performanceAreas: '服务日志',
      remark: `本月共${journalNum}条，每个工作日应至少填写一条；不足的按比例扣分`,
      fraction: Math.min(10, journalNum),
    },
    {
      performanceAreas: '驻场任务及现场问题',
      remark: `任务${taskNum}条，已关闭问题${closed}条`,
      fraction: Math.min(15, 9 + taskNum + closed),
    },
  ]
  const [year, number] = month.split('-').map(Number) as [number, number]
  const scores = { manualAssessmentScore: sum(manualList), automaticAssessmentScore: sum(automaticList) }
  // The id joins user and month without the hyphen, such as `202706` at the end for "2027-06". The
  // maker's step builds the same id to find the record and to link the notice, so both must change
  // together.
  assessments.add({
    id: `${resident.userId}${month.replace('-', '')}`,
    userId: resident.userId,
    year,
    month: number,
    assessmentResult: grade,
    updateTime: date(now()),
    projectName: resident.siteName,
    ...counts,
    ...scores,
    manualList,
    automaticList,
    assessmentScore: scores.manualAssessmentScore + scores.automaticAssessmentScore,
    assessmentSummary:
      grade === '待提升'
        ? '缺卡偏多，日志不完整，下月请按时打卡并当天填写日志。'
        : '现场响应及时，客户反馈良好，请继续保持。',
  })
}

/**
 * Makes months comparable across years: December 2026 gives 24324 and January 2027 gives 24325.
 */
const byMonth = ({ year, month }: AssessmentDetail) => Number(year) * 12 + Number(month)

on(onSitjxList, ({ data, user }) => {
  residentOf(user)
  const rows = assessments.filter((one) => one.userId === user.id).sort((a, b) => byMonth(b) - byMonth(a))
  const { list, total } = page(rows, data)
  const entry = ({ id, year, month, assessmentResult, updateTime, projectName }: Judged) => ({
    id,
    year,
    month,
    assessmentResult,
    updateTime,
    projectName,
  })
  return { list: list.map(entry), total }
})

// A missing record and one of somebody else fail the same comparison and get the same refusal.
// After it `found` is certain to exist.
on(onSitjxDetail, ({ data, user }) => {
  const found = assessments.get(data.id)
  if (found?.userId !== user.id) refuse('绩效记录不存在')
  const { userId: _user, ...detail } = found
  return detail
})
