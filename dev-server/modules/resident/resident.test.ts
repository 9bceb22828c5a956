/*
 * Plays a resident engineer's days against the development server and checks what the endpoints
 * answer. The tests call the API as a given user and move the server's clock to fixed times on a
 * Monday and Tuesday two months ahead, so workdays end and clock-ins go missing as they would in
 * real time. Decisions of the maker are played as scenario steps. The data is reset before each
 * test, so none depends on another.
 */
import { beforeEach, expect, it } from 'vitest'
import * as onSite from '../../../src/api/resident'
import { CLOCK, type AttendanceDay, type Clock } from '../../../src/api/records/resident'
import { date } from '../../../src/lib/date'
import { as } from '../../call'
import { moveClock, now } from '../../clock'
import { reset } from '../../scenarios'
import { playServer, turn } from '../../testing'

await playServer()
beforeEach(() => reset())

/** The first Monday of a month without seeded records, and the days after it. */
const first = new Date(now())
// Setting the day together with the month avoids an overflow: on 31 December, two months on would
// otherwise be 31 February, which rolls into March.
first.setMonth(first.getMonth() + 2, 1)
// If the 1st is a Wednesday (3), this gives 1 + 5 = 6, the Monday after it; if it is a Monday, 7 %
// 7 adds nothing.
first.setDate(1 + ((8 - first.getDay()) % 7))
const day = (after: number) => date(+new Date(first).setDate(first.getDate() + after), 'yyyy-MM-dd')
const [monday, tuesday, month] = [day(0), day(1), day(0).slice(0, 7)]

const him = as('13900000003')
const me = { domainName: 'wt03', notesName: '贺兰山' }
/**
 * Moves by the difference to the server's present time, so it works wherever the clock stood
 * before.
 */
const until = (time: string) => moveClock(+new Date(time.replace(' ', 'T')) - now())
const here = { clockPosition: '星湖街218号', clockX: 120.73859, clockY: 31.27428 }
/**
 * The server takes the time from its own clock, so workTime has no effect. What is in more comes
 * last and can also blank the coordinates.
 */
const clock = (state: Clock['state'], more: Partial<Clock> = {}) =>
  him(onSite.onClock, { ...me, workTime: 0, update: false, ...here, state, ...more })
const dayOf = async (date: string): Promise<Partial<AttendanceDay>> =>
  (await him(onSite.selectAttendance, { projectNo: '', domainName: '', time: date })).find(
    (day) => day.date === date,
  )!

it('a day follows from its clocks, and from what the maker approved', async () => {
  until(`${monday} 08:58:00`)
  await clock(CLOCK.in)
  until(`${monday} 09:03:00`)
  await expect(clock(CLOCK.in)).rejects.toThrow('今天已签到')
  // Asks in the name of another engineer and still gets his own day, with the first clock-in
  // unchanged by the refused second one.
  expect(await him(onSite.selectPersionInfo, { domainName: 'wt12' })).toMatchObject({
    startWorkTime: `${monday} 08:58:00`,
    endWorkTime: '',
  })
  // Monday is still the current workday, so the absent clock-out is null and not yet missing.
  expect(await dayOf(monday)).toMatchObject({ startType: 3, endType: null })

  until(`${tuesday} 20:00:00`)
  expect(await dayOf(monday)).toMatchObject({ startType: 3, endType: 2, vacationType: '' })
  const days = await him(onSite.selectAttendance, { projectNo: '', domainName: '', time: monday })
  const saturdays = days.filter(({ date }) => new Date(`${date}T12:00`).getDay() === 6)
  // The second Saturday, always between the 8th and 14th, is the workday. A fifth Saturday, if
  // there is one, is cut off.
  expect(saturdays.map(({ vacationType }) => vacationType).slice(0, 4)).toEqual(['1', '0', '1', '1'])

  const ask = { ...me, reasonType: 1, reason: '忘了' }
  // He left later than he had to.
  const times = { startTime: `${monday} 18:20`, endTime: `${monday} 18:30` }
  await expect(
    him(onSite.addLeaveException, { ...ask, timeList: [{ ...times, endTime: `${monday} 17:00` }] }),
  ).rejects.toThrow('结束时间必须晚于开始时间')
  await him(onSite.addLeaveException, { ...ask, timeList: [times] })
  // A pending application already blocks its time. After the refusal below, the same range can be
  // handed in again.
  await expect(him(onSite.addLeaveException, { ...ask, timeList: [times] })).rejects.toThrow('时间重叠')
  const asked = { ...me, pageNum: 1, pageSize: 10 }
  const newest = async () => (await him(onSite.leaveExceptionRecord, asked)).list[0]!
  const decide = async (approved: boolean) =>
    turn('step', { step: 'residentApplication', record: (await newest()).id, approved })
  await decide(false)
  expect([(await newest()).state, (await dayOf(monday)).endType]).toEqual([3, 2])

  await him(onSite.addLeaveException, { ...ask, timeList: [times] })
  const { id } = await newest()
  const revoke = { id, approvalPersonnel: 'wt03', reason: '' }
  await expect(him(onSite.leaveExceptionApprovale, { ...revoke, leaveState: '2' })).rejects.toThrow(
    '审批权限',
  )
  await decide(true)
  // The range ends after 13:30, the middle of 09:00 to 18:00, so it makes up the clock-out; as it
  // also starts after that, the clock-in stays as it was.
  expect((await dayOf(monday)).endType).toBe(6)
  await expect(him(onSite.leaveExceptionApprovale, { ...revoke, leaveState: '1' })).rejects.toThrow('已审批')
})

it('who works past midnight clocks out of the day on which he came, and into the next one in the morning', async () => {
  const shown = () => him(onSite.selectPersionInfo, { domainName: '' })
  until(`${monday} 08:58:00`)
  await clock(CLOCK.in)
  until(`${tuesday} 00:20:00`)
  expect(await shown()).toMatchObject({ startWorkTime: `${monday} 08:58:00`, endWorkTime: '' })
  expect((await dayOf(monday)).endType).toBe(null)
  await clock(CLOCK.out)
  // The clock-out carries Tuesday's time but belongs to Monday, which stays the shown day until
  // the next workday begins.
  expect((await shown()).endWorkTime).toBe(`${tuesday} 00:20:00`)
  until(`${tuesday} 08:50:00`)
  expect(await shown()).toMatchObject({ startWorkTime: '', endWorkTime: '' })
  await clock(CLOCK.in)
  expect(await dayOf(monday)).toMatchObject({ startType: 3, endType: 3 })
  expect(await dayOf(tuesday)).toMatchObject({ startType: 3, endType: null })
})

it('a clock from too far away, or from nowhere, is no normal one', async () => {
  until(`${monday} 08:58:00`)
  await clock(CLOCK.in, { clockX: undefined, clockY: undefined })
  until(`${monday} 18:01:00`)
  // About 3 km north of the site.
  await clock(CLOCK.out, { clockY: 31.30116 })
  until(`${tuesday} 08:50:00`)
  await clock(CLOCK.in)
  await turn('step', { step: 'assessResident', record: `100003 ${month}`, grade: '良好' })
  const { list } = await him(onSite.onSitjxList, { domainName: '', pageNum: 1, pageSize: 20 })
  // Twelve seeded assessments and the one just made.
  expect(list).toHaveLength(13)
  // The workdays before that Monday count as missing.
  expect(await him(onSite.onSitjxDetail, { id: list[0]!.id })).toMatchObject({
    normalClock: 1,
    cardMissingDay: 2 * Math.max(0, first.getDate() - 3),
  })
})

it('nobody reads or changes what is another one’s', async () => {
  const other = as('13900000012', '3')
  const { list } = await him(onSite.getAppListTask, { taskHandler: 'wt03', pageNum: 1, pageSize: 10 })
  const { taskNo } = list[0]!
  await expect(other(onSite.getTaskDetail, { taskHandler: 'wt03', taskNo })).rejects.toThrow('任务不存在')
  expect((await other(onSite.onSitselectlognum, { domainName: 'wt03', time: '' })).length).toBe(0)
  // This user has no site, so he is refused instead of being shown the data of the engineer he
  // names.
  await expect(as('13900000001')(onSite.selectPersionInfo, { domainName: 'wt03' })).rejects.toThrow(
    '驻场信息',
  )
})
