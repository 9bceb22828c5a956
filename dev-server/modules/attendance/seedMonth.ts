/*
 * Fills the store with long histories of visits and logs, for the seed of a month and for a
 * scenario with very many visits. `longOrder` makes a site and a work order, `weeks` walks through
 * the days, and `stay` plays one visit through the same `signIn`, `writeLog` and `signOut` that
 * the app's calls use. Since those functions take the time from the clock, each step runs within
 * `at`, which sets it to the past. The work order must exist first, and visits are added from the
 * oldest to the newest.
 */
import { DAY, HOUR } from '../../../src/lib/time'
import { TASK } from '../../../src/api/records/order'
import { FORM, type FormAnswer, type FormFile } from '../../../src/api/records/form'
import { at, now } from '../../clock'
import { control } from '../../controls'
import { refuse } from '../../on'
import { scenario, seed } from '../../scenarios'
import { who, type User } from '../../who'
import { downloadAddress, madeOnce, storedFiles } from '../files'
import { addSiteNear, orders, siteOf, sites } from '../orders/model'
import { membersOf, orderOf, type WorkOrder } from '../workorders/model'
import { hereFor, install, sendOut } from '../workorders/seed'
import { judge } from './judging'
import { workLogs, writeLog } from './logs'
import { visits, visitsOf } from './records'
import { signIn, signOut } from './sign'
import { logTemplate } from './templates'

/** An order on which six people work for weeks. */
seed('signMonth', ['workorders', 'persons'], () => {
  const work = longOrder('太湖湿地观景步道（含游客码头、停车场及环湖巡查站点）')
  // Must come before `weeks`. `writeLog` attaches a log to the writer's last finished visit if
  // that has none, and here there is no visit yet.
  oldLog(work, who('13900000001')!, now() - 31 * DAY)
  weeks(work, 30)
  // Visits are stored in order of time, so the reversed list begins with the latest. The engineer
  // needs at least two of them.
  const [last, before] = visitsOf(work.workOrderCode, who('13900000001')!.id).reverse()
  // Judged an hour after the sign-in, so that the time of the check fits the visit. One passes and
  // the latest fails, which shows both results.
  at(before!.in.time + HOUR, () => judge(before!, true, ''))
  at(last!.in.time + HOUR, () => judge(last!, false, '照片中一人未佩戴安全帽，登高作业须全员佩戴。'))
})

const MANY = '一千次签到的站点'
const FEW = '二十次签到的站点'
const PHOTOS = '一百张照片的站点'

/** For testing that statistics and logs open quickly even for very long orders. */
scenario('many-visits', () => {
  // Six people make seven visits on a working day, or eight if `back` is a multiple of 5. In 190
  // days at least 162 aren't Sundays, so there are more than 1,100 visits. The 4 days below give
  // 21 or 28.
  weeks(longOrder(MANY), 190, true)
  weeks(longOrder(FEW), 4, true)
  const work = longOrder(PHOTOS)
  const [engineer] = teamOf(work)
  // The count is also the age in hours: the log with 5 photos is 5 hours old and the one with 100
  // is 100 hours old. The control below tells them apart by this.
  for (const count of [5, 100]) writeDay(work, engineer!, now() - count * HOUR, count)
})

/** The codes of the orders and logs in that scenario. */
control('visits', () => {
  const orderAt = (name: string) => {
    // The order is reached through its site's name, and the refusal tells the tester to load the
    // scenario first.
    const { networkNo } =
      sites.find(({ networkName }) => networkName === name) ?? refuse('先重置为 many-visits')
    return orders.find((order) => order.networkNo === networkNo)!.orderCode
  }
  const [many, few, photos] = [MANY, FEW, PHOTOS].map(orderAt)
  // Oldest first, so the log with 100 photos comes before the one with 5.
  const [hundred, five] = workLogs
    .filter(({ orderCode }) => orderCode === photos)
    .sort((a, b) => a.time - b.time)
  // The real number of visits, which differs from the round one in the site's name.
  const count = visits.filter(({ orderCode }) => orderCode === many).length
  return { many, few, count, hundred: hundred!.id, five: five!.id }
})

function longOrder(networkName: string): WorkOrder {
  // The first account gets the work order, the others become its helpers. All of them must exist
  // in the seeded persons.
  const [engineer, ...helpers] = [
    '13900000001',
    '13900000011',
    '13900000012',
    '200101',
    '200103',
    '200105',
  ].map((name) => who(name)!)
  // Each call adds a site, so the size gives a new number every time: with 40 sites WD840, then
  // WD841.
  const networkNo = `WD8${sites.size}`
  addSiteNear('WD0003', networkNo, networkName)
  // Earlier than the old log of 31 days ago and the 30 days of visits. The completion date, 60
  // days after it, is still 28 days ahead.
  const sent = now() - 32 * DAY
  return at(sent, () =>
    sendOut(
      {
        ...install(engineer!),
        networkNo,
        projectCode: 'XM260031',
        signInRange: null,
        height: '',
        briefing: null,
        checksPhotos: false,
        needCompletionTime: sent + 60 * DAY,
        taskSubcategory: '全景摄像机安装',
        orderDes: '沿步道安装全景摄像机 42 台，每日按段施工并恢复路面。',
      },
      engineer!,
      helpers.map(({ id }) => id),
      sent + DAY,
    ),
  )
}

const teamOf = (work: WorkOrder): User[] => membersOf(work).map((id) => who(id)!)

const WORDS = [
  '完成步道东段立杆基础 6 处，浇筑后已围挡，养护期间请勿攀靠。',
  '敷设主干光缆 420 米，入井处已封堵；码头段因涨水顺延。',
  '安装全景摄像机 4 台并调整角度，夜间画面待复核。',
  '配合电力接入巡查站点，剩余两处等待物业开放配电箱。',
]

/** Adds visits for some weeks: each day some people come, or `all`; some come back in the afternoon. */
function weeks(work: WorkOrder, days: number, all = false): void {
  const team = teamOf(work)
  const midnight = new Date(now()).setHours(0, 0, 0, 0)
  // Counts down to yesterday, so today has no visits and the store keeps the order of time.
  for (let back = days; back >= 1; back--) {
    const day = midnight - back * DAY
    if (new Date(day).getDay() === 0) continue
    team.forEach((person, index) => {
      // Without `all` each person comes every third day, shifted by his index: 30 days back it is
      // the persons 0 and 3.
      if (!all && (back + index) % 3) return
      // From 8:00, seven minutes apart: the third person comes at 8:14.
      const start = day + 8 * HOUR + index * 7 * 60_000
      // A person with two rounds stays from 8:00 to 12:00 and from 13:00 to 17:00, otherwise nine
      // hours at once. The first stay must end before the second begins, or `signIn` would just
      // continue the open visit.
      const rounds = (back + index) % 5 === 0 ? 2 : 1
      for (let round = 0; round < rounds; round++)
        stay(work, person, start + round * 5 * HOUR, rounds > 1 ? 4 : 9, back + index)
    })
  }
}

function stay(work: WorkOrder, person: User, start: number, hours: number, turn: number): void {
  const here = hereFor(orderOf(work), person)
  at(start, () => signIn(work, person, { ...here, safetyPicture: groupPhoto(turn) }))
  const end = start + hours * HOUR
  // Written while the visit is still open, so `writeLog` leaves the visit alone and the id is
  // handed to `signOut`. Odd turns write a log with 1 or 3 photos: turn 7 gives 3. Even turns
  // leave the visit without a log.
  const logId = turn % 2 ? writeDay(work, person, end, turn % 4) : ''
  at(end, () => signOut(work, person, { detailAddressOut: here.detailAddressIn, logId } as never))
}

/**
 * Six pictures in rotation: turn 8 gives 集体照3.jpg with hue 230.
 */
const groupPhoto = (turn: number) =>
  madeOnce(`集体照${(turn % 6) + 1}.jpg`, { picture: { scene: 'helmet', hue: 180 + (turn % 6) * 25 } })

/** Writes the log of a day, with this number of photos. */
function writeDay(work: WorkOrder, person: User, time: number, photos: number): string {
  const items = logTemplate(TASK.install)
  const pictures = Array.from({ length: photos }, (_, index): FormFile => {
    const picture = {
      scene: 'roof',
      hue: (index * 37) % 360,
      title: `点位 ${index + 1}`,
      taken: true,
    } as const
    // The name depends on the index only, so the logs share their pictures instead of storing new
    // ones for each day.
    const attachCode = madeOnce(`点位${index + 1}.jpg`, { picture })
    return { attachCode, url: downloadAddress(attachCode), name: storedFiles.get(attachCode)!.name }
  })
  // The keys are the `uniqueValue`s of the template's items. The text changes with the day, going
  // round the four in `WORDS`.
  const answers: Record<string, FormAnswer> = {
    field1: 1,
    field2: WORDS[Math.floor(time / DAY) % WORDS.length]!,
    field5: pictures,
    field6: photos % 2 ? ['物业配合'] : [],
    field7: { qualified: 1 },
    field9: 4,
  }
  // The log carries its answers twice: here within the form, and in `answers` by key alone. An
  // item without an answer keeps the feedback it has.
  const filled = items.map((item) => ({ ...item, feedback: answers[item.uniqueValue] ?? item.feedback }))
  const { area, address } = siteOf(orderOf(work))
  return at(time, () => {
    const log = writeLog(work, person, {
      workOrderCode: work.workOrderCode,
      feedbackInfo: JSON.stringify(filled),
      feedbackInfoNew: JSON.stringify(answers),
      templateInfo: JSON.stringify(items),
      detailAddress: area.join('') + address,
      simplifyAddress: area.slice(1).join('') + address,
      workLogStatus: '0',
      isTriggerOnlineQuality: false,
    })
    return log.id
  })
}

/** Adds a log in the old format: answers are within the form, and choices are stored by their texts. */
function oldLog(work: WorkOrder, person: User, time: number): void {
  // The choice is stored as '施工中', where the present format stores the number 1, as `writeDay`
  // does.
  const items = [
    {
      type: FORM.single,
      title: '施工状态',
      isRequire: 1,
      uniqueValue: 'field1',
      feedback: '施工中',
      task: [{ title: '施工中' }, { title: '已完工' }],
    },
    { type: FORM.text, title: '施工内容', isRequire: 1, uniqueValue: 'field2', feedback: WORDS[0]! },
  ]
  at(time, () => {
    const log = writeLog(work, person, {
      workOrderCode: work.workOrderCode,
      feedbackInfo: JSON.stringify(items),
      feedbackInfoNew: '',
      detailAddress: '江苏省苏州市昆山市',
      simplifyAddress: '昆山市前进中路266号',
      workLogStatus: '0',
      isTriggerOnlineQuality: false,
    })
    // Marked afterwards, since `writeLog` only makes logs of the present kind. `logDetail` turns
    // the mark into `isHistory` '1'.
    log.old = true
  })
}
