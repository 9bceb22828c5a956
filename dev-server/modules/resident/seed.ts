/*
 * Fills the scenario with two resident engineers: one with a long history, one who starts today
 * with nothing but a site. The history is built workday by workday, oldest first, and running
 * counters instead of chance choose the times, texts and special cases, so the pattern is
 * repeatable. Pending applications, open problems and unfinished tasks follow, placed relative to
 * the present. The assessments of the past twelve months come last, once the records of those
 * months exist.
 */
import { DAY, HOUR } from '../../../src/lib/time'
import { CLOCK, TASK, type ClockState } from '../../../src/api/records/resident'
import { date } from '../../../src/lib/date'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { users } from '../../who'
import { madeFile } from '../files'
import { VIEWS } from '../files/signs'
import { isOurs, USUAL } from '../goods/library'
import { nextCode } from '../orders/model'
import { assess, GRADES } from './assessments'
import { sendTask, taskFiles } from './desk'
import {
  applications,
  APPROVED,
  clocks,
  logs,
  monthOf,
  PENDING,
  PROBLEM,
  problems,
  REFUSED,
  residents,
  REVOKED,
  tasks,
  today,
  workdaysBefore,
  type Application,
} from './model'

const PLACE = '江苏省苏州市吴中区星湖街218号云栖里商业广场'
const timeOn = (day: string, time: string) => +new Date(`${day}T${time}`)

const LOGS = [
  '巡检地下车库摄像机 24 台，3 号枪机画面偏暗，已调整补光并清洁镜头。',
  '配合客户调取东门录像两段，已交值班室。',
  '中庭半球离线，更换网线水晶头后恢复。',
  '更新门禁黑名单 6 人；与物业核对夜间巡更路线。',
  '录像机硬盘告警，已备份并更换硬盘，重建阵列约需 9 小时，明天上午复查。客户要求周报中附上更换前后的截图，并说明录像是否有缺失；经核对，缺失时段为 14:02 至 14:11，已告知安防主管。',
  '协助消防演练，现场广播联动正常。',
  '网关固件升级至 4.2.0，升级后全部设备在线。',
]
const PROBLEMS = [
  '网关每天凌晨重启，重启后 2 号楼门禁离线约十分钟',
  '平台导出录像时提示“文件被占用”',
  '东门枪机夜间红外不开启，白天画面正常',
  '客户端升级后电视墙布局丢失',
  '地下二层人脸门禁识别慢，早高峰排队，客户希望本周内给出处理办法；已试过重启和清洁镜头，没有改善',
  '报警主机误报，时间集中在下午两点到四点',
]
/**
 * The unfinished tasks further down pick their texts by position, so the order matters and all
 * five are needed.
 */
const TASKS = [
  '检查全部摄像机的画面、时间和录像天数，并提交记录表',
  '清洁屋顶及外围球机镜头，共 8 台',
  '配合客户完成季度消防联动测试',
  '统计在用设备的固件版本，截图留存',
  '培训物业值班人员使用录像回放和导出，培训后收集签到表，并把常见问题整理成一页说明交给值班室',
]
/**
 * Chosen by the day of the month modulo 5, so the list must keep at least five entries.
 */
const REASONS = ['家中有事', '感冒发烧，去医院就诊', '参加孩子家长会', '体检', '搬家']

/** The unusual workdays of a month, by their number: times of clock-in and clock-out. */
const DAYS: Record<number, [came: string, left: string]> = {
  2: ['09:12:40', '18:05:10'],
  4: ['08:52:03', '17:41:26'],
  6: ['09:21:15', '17:35:48'],
  8: ['08:49:30', ''],
  10: ['', '18:11:52'],
  12: ['', ''],
  14: ['', ''],
}
/**
 * DAYS has no clocks for this number, so on an unusual day the approved leave explains the gap.
 * The 14th workday has neither clocks nor leave and counts as missing.
 */
const LEAVE = 12
const MADE_UP = 10

seed('resident', ['accounts', 'files', 'library'], () => {
  const [userId, other] = ['03', '12'].map((digits) => users.get(`1000${digits}`)!.id) as [string, string]
  // Without coordinates for the site, any clock that carries a position counts as normal.
  residents.add({
    userId: other,
    siteName: '苏州工业园区档案中心',
    start: '08:30',
    end: '17:30',
    since: today(),
  })

  // Today is not included, so its clock-in is left to the user. The order must be ascending
  // because the loop numbers the workdays within each month.
  const days = workdaysBefore(today(), 262).reverse()
  const resident = residents.add({
    userId,
    siteName: '云栖里商业广场驻场服务',
    lat: 31.2739,
    lng: 120.7392,
    start: '09:00',
    end: '18:00',
    since: days[0]!,
  })

  // Four scenes and three views give twelve different pairs before they repeat.
  const photos = Array.from({ length: 20 }, (_, at) => {
    const scene = (['camera', 'recorder', 'turnstile', 'switch'] as const)[at % 4]!
    const picture = { scene, view: VIEWS[at % 3] }
    return madeFile(`现场${at + 1}.jpg`, { picture }, { owner: userId }).attachCode
  })
  // Wraps around at the end: from 18, four photos are those at 18, 19, 0 and 1.
  const some = (from: number, count: number) =>
    Array.from({ length: count }, (_, at) => photos[(from + at) % photos.length]!)

  // The id must have the same form as in the model, or clockOf will not find the record. An empty
  // time stores nothing, which leaves a gap in the day.
  const clockAt = (day: string, state: ClockState, time: string) =>
    time &&
    clocks.add({
      id: `${userId} ${day} ${state}`,
      userId,
      day,
      state,
      position: PLACE,
      normal: true,
      time: timeOn(day, time),
    })
  // Adds directly to the collection, without the checks of apply. Type and reason follow from the
  // day of the month: a leave on the 14th gets type 1 + 5 = 6 and the last reason. A decision
  // comes five hours after the request, but never later than now.
  const ask = (
    kind: Application['kind'],
    [day, from, to]: [string, string, string],
    state: Application['state'],
    asked: number,
    last = day,
  ) =>
    applications.add({
      userId,
      kind,
      state,
      time: asked,
      type: kind === 'leave' ? 1 + (Number(day.slice(8)) % 9) : 1 + (Number(day.slice(8)) % 2),
      reason: kind === 'leave' ? REASONS[Number(day.slice(8)) % 5]! : '手机没电，未能按时打卡',
      times: [{ startTime: `${day} ${from}`, endTime: `${last} ${to}` }],
      ...(state !== PENDING && { ended: Math.min(asked + 5 * HOUR, now()) }),
    } as Application)

  const latest = monthOf(timeOn(days.at(-1)!, '12:00'))
  // Here number is the workday within its month and count runs through all of them. The first
  // month may start in its middle, so its numbers begin at the first seeded day.
  let [month, number, count] = ['', 0, 0]
  for (const day of days) {
    const noon = timeOn(day, '12:00')
    number = monthOf(noon) === month ? number + 1 : 1
    month = monthOf(noon)
    count++
    // The last weeks contain every case, earlier months only some.
    const unusual = DAYS[number] && (noon > now() - 62 * DAY || (count + number) % 3 === 0)
    // Always 41 to 58, so an ordinary clock-in is before 09:00, and the clock-out falls between
    // 18:02 and 18:25. With count 5 he comes at 08:58:05 and leaves at 18:03:25.
    const minutes = String(41 + ((count * 7) % 18)).padStart(2, '0')
    const [came, left] = unusual
      ? DAYS[number]!
      : [
          `08:${minutes}:0${count % 10}`,
          `18:${String(2 + ((count * 5) % 24)).padStart(2, '0')}:2${count % 10}`,
        ]
    clockAt(day, CLOCK.in, came)
    clockAt(day, CLOCK.out, left)
    // On an ordinary day he was at work, so there the leave must not be approved: it would hide
    // his clocks in the attendance.
    if (number === LEAVE) {
      if (unusual) ask('leave', [day, '08:00', '19:00'], APPROVED, noon - 3 * DAY)
      else ask('leave', [day, '08:00', '19:00'], count % 2 ? REVOKED : REFUSED, noon - 3 * DAY)
    }
    // Approved only where the clock-in is absent. Ending at 09:10, it makes up the clock-in but
    // not the clock-out.
    if (number === MADE_UP)
      ask('exception', [day, '08:30', '09:10'], unusual ? APPROVED : REFUSED, noon + 20 * HOUR)
    if (number === 4)
      ask('exception', [day, '17:40', '18:00'], count % 2 ? REVOKED : REFUSED, noon + 20 * HOUR)
    if (number === 16) ask('leave', [day, '13:00', '18:00'], REFUSED, noon - 5 * DAY)

    // Two of three workdays get a log. The leave day needs its own condition, since 12 % 3 is 0.
    if (number % 3 !== 1 && number !== LEAVE)
      logs.add({
        userId,
        time: timeOn(day, `17:${minutes}:30`),
        content: LOGS[count % LOGS.length]!,
        pictures: some(count, count % 6).map((uid, at) => ({ fileName: `现场${at + 1}.jpg`, uid })),
      } as never)
    // The 5th, 14th and 23rd workdays. Inside at, now() is the moment of the report, so the times
    // follow from that day.
    if (number % 9 === 5) {
      const state = PROBLEM.closed
      const product = USUAL.filter(isOurs)[count % 4]!
      at(timeOn(day, '10:20'), () =>
        problems.add({
          problemNo: nextCode('WT'),
          userId,
          state,
          time: now(),
          updated: now() + 26 * HOUR,
          description: PROBLEMS[count % PROBLEMS.length]!,
          productType: count % 2 ? '02' : '01',
          productModel: `${product.productModel} ${product.productName}`,
          productId: `P${product.sapCode}`,
          pictures: some(count, count % 5),
          result: '已升级固件并重新绑定，观察一天未再出现。',
        }),
      )
    }
    if (number % 9 === 3)
      at(timeOn(day, '09:30'), () => {
        const task = sendTask(userId, { content: TASKS[count % TASKS.length], urgency: '高中低'[count % 3] })
        Object.assign(task, {
          state: TASK.done,
          done: now() + 30 * HOUR,
          result: '已完成，记录表已交客户签字。',
          feedbackFile: some(count, 1 + (count % 4)).join(),
        })
      })
  }

  // Applications that are still pending.
  const [yesterday, before, earlier] = workdaysBefore(today(), 3) as [string, string, string]
  // Only the number of recent problems is used, to shift which descriptions the new ones get.
  const open = problems.filter((one) => one.time > now() - 40 * DAY)
  const states = [PROBLEM.inProcess, PROBLEM.sent, PROBLEM.answered, PROBLEM.inProcess]
  states.forEach((state, index) => {
    const product = USUAL[index]!
    // The hour grows with the index, from 10:15 to 13:15, and the pictures drop from three to
    // none. Each state needs a day in this list.
    at(timeOn([earlier, before, yesterday, yesterday][index]!, `1${index}:15`), () =>
      problems.add({
        problemNo: nextCode('WT'),
        userId,
        state,
        time: now(),
        description: PROBLEMS[(index + open.length) % PROBLEMS.length]!,
        productType: '02',
        productModel: `${product.productModel} ${product.productName}`,
        productId: `P${product.sapCode}`,
        pictures: some(index, 3 - index),
        result: state === PROBLEM.answered ? '请将固件升级至 4.2.1，并重新绑定网关。' : '',
      }),
    )
  })
  const files = taskFiles('月度巡检')
  for (const [day, index, urgency, state] of [
    [earlier, 1, '中', TASK.inProcess],
    [before, 3, '低', TASK.inProcess],
    [before, 4, '高', TASK.inProcess],
    [yesterday, 2, '中', TASK.toSign],
    [yesterday, 0, '高', TASK.toSign],
  ] as const)
    at(timeOn(day, `14:0${index}`), () => {
      tasks.get(
        sendTask(userId, { content: TASKS[index], urgency, files: index % 2 ? [] : files }).taskNo,
      )!.state = state
    })
  const soon = (count: number) => date(now() + count * DAY, 'yyyy-MM-dd')
  ask('leave', [soon(9), '09:00', '18:00'], PENDING, timeOn(yesterday, '16:20'), soon(11))
  // The eighth workday has no clock-out in DAYS, and this request asks to make it up. Early in a
  // month, when there is no eighth yet, yesterday takes its place.
  const missed = days.filter((day) => day.startsWith(latest)).at(7) ?? yesterday
  ask('exception', [missed, '17:50', '18:10'], PENDING, timeOn(yesterday, '16:30'))

  const today1st = new Date(now())
  for (let ago = 12; ago > 0; ago--) {
    // A month below zero rolls back into the previous year, so January needs no special case.
    const first = new Date(today1st.getFullYear(), today1st.getMonth() - ago, 1)
    // The assessment is dated to the 2nd of the following month. On the 1st that is still to come
    // for the latest month, so the time is capped at now.
    const end = new Date(today1st.getFullYear(), today1st.getMonth() - ago + 1, 2, 10, 30 + ago)
    const grade = GRADES[[0, 1, 1, 2, 0, 1, 3, 1, 0, 2, 1, 0][ago - 1]!]!
    at(Math.min(+end, now()), () => assess(resident, monthOf(+first), grade))
  }
})
