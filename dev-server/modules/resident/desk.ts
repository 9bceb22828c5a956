/** The maker's actions for resident engineers on the page `/dev`, and the engineers' reports there. */
import { DAY } from '../../../src/lib/time'
import { CLOCK, TASK } from '../../../src/api/records/resident'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { panel } from '../../page'
import { makerSteps } from '../../scenarios'
import { users } from '../../who'
import { madeFile } from '../files'
import { tellOf } from '../notices/messages'
import { nextCode } from '../orders/model'
import { assess, assessments, GRADES, type Grade } from './assessments'
import {
  applications,
  APPROVED,
  clocks,
  decide,
  logs,
  monthOf,
  PENDING,
  PROBLEM,
  PROBLEM_TEXTS,
  problems,
  REFUSED,
  residents,
  tasks,
  type Application,
  type Task,
} from './model'
import { escaped } from '../../html'

const step = makerSteps('驻场')

/**
 * Falls back to the id for a user who no longer exists, so the lists can still be drawn.
 */
const nameOf = (userId: string) => users.get(userId)?.name ?? userId
/**
 * Keeps the first 40 characters, so a text of 41 loses one and gains the ellipsis.
 */
const short = (text: string) => (text.length > 40 ? `${text.slice(0, 40)}…` : text)

/** The files of a task, one of each kind. */
export const taskFiles = (title: string): string[] =>
  [
    madeFile(`${title}作业指导书.pdf`, {
      pdf: [
        {
          title: `${title}作业指导书`,
          text: [
            '一、开始前与客户值班室确认时间，并登记进入机房。',
            '二、逐台核对画面、时间、录像天数，异常设备拍照留存。',
            '三、登高检查须两人在场，佩戴安全帽和安全绳。',
            '四、结果当天填写在任务反馈中，并附照片。',
          ],
        },
        { title: '附：检查表', text: ['画面|清晰、无遮挡', '时间|误差不超过 5 秒', '录像|不少于 30 天'] },
      ],
    }),
    madeFile(`${title}记录表.xlsx`, {
      excel: [
        ['位置', '设备', '画面', '录像天数'],
        ['东门', 'LT-C420', '正常', 31],
        ['中庭', 'LT-D210', '正常', 30],
        ['地下车库', 'LT-C420', '偏暗', 28],
      ],
    }),
    madeFile(`${title}通知.docx`, {
      word: [{ title: `${title}通知`, text: ['各驻场工程师：', '请按作业指导书完成，逾期请提前说明。'] }],
    }),
    madeFile('点位图.png', {
      picture: {
        scene: 'store',
        title: '点位图',
        line: '一层，枪机 6，半球 2',
        taken: true,
        width: 1500,
        height: 1000,
      },
    }),
  ].map(({ attachCode }) => attachCode)

/**
 * Stores a task that waits for the engineer's signature. It sends no notice; the caller does that.
 */
export function sendTask(
  userId: string,
  { content, urgency, days = 2, files }: Partial<Task> & { days?: number },
) {
  // The task is due at 18:00 on the day that lies `days` ahead, whatever the time now: with the
  // default of 2, a task from the 10th is due on the 12th.
  return tasks.add({
    taskNo: nextCode('ZC'),
    userId,
    state: TASK.toSign,
    time: now(),
    files: files ?? [],
    urgency: urgency ?? '中',
    expected: date(now() + days * DAY, 'yyyy-MM-dd 18:00'),
    content: content ?? '检查全部摄像机的画面、时间和录像天数，并提交记录表',
  })
}

step('residentTask', {
  title: '向驻场工程师下达任务',
  records: () =>
    residents.all().map((one) => ({ id: one.userId, title: `${nameOf(one.userId)} ${one.siteName}` })),
  ways: [
    { title: '普通', more: {} },
    { title: '紧急', more: { urgency: '高' } },
  ],
  run: (userId, more: { urgency?: string; content?: string }) => {
    // The task is created first because the notice needs its number and its content, which
    // `sendTask` may have filled in.
    const task = sendTask(userId, { ...more, files: taskFiles('月度巡检') })
    tellOf(userId, 'siteTask', task.taskNo, '新的驻场任务', task.content)
    return task
  },
})

/**
 * `sayMoment` is declared below, which works because this function is called after the module has
 * loaded.
 */
const timesOf = ({ times }: Application) =>
  times.map(({ startTime, endTime }) => `${sayMoment(startTime)} 至 ${sayMoment(endTime)}`).join('，')
/**
 * With a `T` instead of the space, the text has the standard form that is read as local time. How
 * the form with a space is parsed is left to the engine.
 */
const sayMoment = (given: string) => date(+new Date(given.replace(' ', 'T')), 'M月d日 hh:mm')
const kindOf = ({ kind }: Application) => (kind === 'leave' ? '请假' : '补卡')

step('residentApplication', {
  title: '审批请假和补卡',
  // Just pending applications are listed, so one that has been decided can't be decided again from
  // here.
  records: () =>
    applications
      .filter(({ state }) => state === PENDING)
      .map((one) => ({
        id: one.id,
        title: `${nameOf(one.userId)} ${kindOf(one)} ${timesOf(one)} ${one.reason}`,
      })),
  ways: [
    { title: '同意', more: { approved: true } },
    { title: '不同意', more: { approved: false } },
  ],
  // The decision is carried out before the engineer is told. The kind of the application chooses
  // the kind of notice, leave or missed clock.
  run: (id, { approved }: { approved: boolean }) => {
    const one = applications.get(id)!
    decide(one, approved ? APPROVED : REFUSED)
    const title = `${kindOf(one)}申请${approved ? '已通过' : '未通过'}`
    tellOf(one.userId, one.kind === 'leave' ? 'leave' : 'missedClock', id, title, timesOf(one))
  },
})

/**
 * Shared by the two steps for problems, which differ in the states they list. The problem stored
 * last comes first.
 */
const problemRows = (...states: string[]) =>
  problems
    .filter(({ state }) => states.includes(state))
    .map((one) => ({
      id: one.problemNo,
      title: `${one.problemNo} ${nameOf(one.userId)}：${one.description}（${one.pictures.length} 张图片）`,
    }))
    .reverse()

step('passProblem', {
  title: '转交现场问题给技术支持',
  records: () => problemRows(PROBLEM.inProcess),
  // Changes the stored problem itself. With the new state it leaves this list and appears in that
  // of `answerProblem`.
  run: (problemNo) => {
    const problem = problems.get(problemNo)!
    problem.state = PROBLEM.sent
    tellOf(problem.userId, 'siteProblem', problemNo, '现场问题已转交技术支持', problem.description)
  },
})

step('answerProblem', {
  title: '答复现场问题',
  records: () => problemRows(PROBLEM.sent),
  // The answer typed on the page arrives as `text`; the default stands in if there is none.
  run: (
    problemNo,
    { text: result = '请将固件升级至 4.2.1，并重新绑定网关；升级包已发到您的邮箱。' }: { text?: string },
  ) => {
    const problem = problems.get(problemNo)!
    // State, answer and time change together, so no problem counts as answered without a result.
    Object.assign(problem, { state: PROBLEM.answered, result, updated: now() })
    tellOf(problem.userId, 'siteProblem', problemNo, '现场问题有新答复', result)
  },
})

/** The current and the previous month. */
const months = () => {
  const today = new Date(now())
  // The 15th exists in each month. With today's day, 31 March minus one month would run over into
  // March again. In January the month becomes -1, which `Date` takes as December of the year
  // before.
  return [0, 1].map((ago) => monthOf(+new Date(today.getFullYear(), today.getMonth() - ago, 15)))
}

step('assessResident', {
  title: '考核驻场工程师',
  // Months that were already assessed stay in the list, with their grade, so they can be assessed
  // again.
  records: () =>
    months().flatMap((month) =>
      residents.all().map(({ userId }) => {
        const there = assessments.get(userId + month.replace('-', ''))
        const title = `${nameOf(userId)} ${month}${there ? ` 已考核：${there.assessmentResult}` : ''}`
        // `run` splits this id at the space, so a user id must not contain one.
        return { id: `${userId} ${month}`, title }
      }),
    ),
  ways: GRADES.map((grade) => ({ title: grade, more: { grade } })),
  run(id, { grade }: { grade: Grade }) {
    const [userId, month] = id.split(' ') as [string, string]
    // The record is written before the notice, which refers to it by the id that `assess` gives
    // it.
    assess(residents.get(userId)!, month, grade)
    const assessment = userId + month.replace('-', '')
    tellOf(userId, 'assessment', assessment, '驻场考核结果', `${month}考核结果：${grade}`)
  },
})

// ---- Reports of the engineers ----

const pictures = (count: number) => (count ? `（${count} 张图片）` : '')
/**
 * Brings four kinds of records into one shape, sorts them together and keeps the 20 newest. A task
 * appears once it is done, at the time of its feedback and not of its sending; `result` and
 * `feedbackFile` must be set by then.
 */
const newest = () =>
  [
    ...clocks.all().map(({ userId, time, state, position, normal }) => ({
      userId,
      time,
      text: `${state === CLOCK.in ? '签到' : '签退'} ${position}${normal ? '' : '，异常'}`,
    })),
    ...tasks
      .filter(({ done }) => !!done)
      .map(({ userId, done, taskNo, result, feedbackFile }) => ({
        userId,
        time: done!,
        text: `任务 ${taskNo}：${short(result!)}${pictures(feedbackFile!.split(',').length)}`,
      })),
    ...problems.all().map(({ userId, time, problemNo, description, state, pictures: { length } }) => ({
      userId,
      time,
      text: `问题 ${problemNo} ${PROBLEM_TEXTS[state]}：${short(description)}${pictures(length)}`,
    })),
    ...logs.all().map(({ userId, time, content, pictures: { length } }) => ({
      userId,
      time,
      text: `日志：${short(content)}${pictures(length)}`,
    })),
  ]
    .sort((a, b) => b.time - a.time)
    .slice(0, 20)

// The list is built anew whenever this function is called. Names and texts were typed by users and
// go into HTML, so they are escaped here, after `short` has cut them; the other way round, a cut
// could split an escaped character.
panel(
  '驻场服务',
  () =>
    `<ul>${newest()
      .map(
        ({ userId, time, text }) =>
          `<li><span><time>${date(time, 'MM-dd hh:mm')}</time> ${escaped(nameOf(userId))} ${escaped(text)}</span></li>`,
      )
      .join('')}</ul>`,
  '最近的打卡、任务反馈、问题和日志。',
)
