/*
 * Fills the dev server with orders whose steps are in many different states. An order is sent out
 * and signed in to by its team, then, where it has points, divided into them, and then given
 * photos with set verdicts. The division must come before the photos, because it removes the
 * order's own steps and creates new ones for the points. Calls are wrapped in at to give the
 * records times in the past or future. A separate scenario builds orders with long lists.
 */
import { DAY, HOUR, MINUTE } from '../../../src/lib/time'
import { FEEDBACK } from '../../../src/api/records/sop'
import { at, now } from '../../clock'
import { scenario, seed } from '../../scenarios'
import { newCode } from '../../store'
import { who, type User } from '../../who'
import { signIn } from '../attendance/sign'
import { madeFile } from '../files'
import { siteOf, type NewOrder } from '../orders/model'
import { orderOf, type WorkOrder } from '../workorders/model'
import { atShop, endDay, hereFor, install, sendOut } from '../workorders/seed'
import { addDebugging } from './debugging'
import { vehicleForm } from './forms'
import { sendBack } from './mend'
import { addResult, addSteps, markNotApplicable, stepsOf, type Verdict } from './model'
import { pointPlan, processPlan, vehiclePlan } from './plans'
import { report } from './pointPages'
import { addPoints, fillForm, splitByPoints } from './points'
import { briefing, photo } from './samples'
import { VERDICTS } from './verdicts'

/**
 * The order of the names matters: tests find the camera order by the first one, and the last two
 * are added as by the team, which limits them to 10 characters.
 */
const PLACES = ['东门岗亭', '西门岗亭', '一层大堂', '电梯厅A', '电梯厅B', '扶梯口', '收银区', '消防通道']
PLACES.push('货运通道', '卸货平台', '配电房', '水泵房', '监控室', '员工更衣室', '儿童乐园', '母婴室门口')
PLACES.push(
  '中庭北侧',
  '中庭南侧',
  '连廊',
  '屋顶花园',
  '地库入口',
  '地库出口',
  '充电桩区',
  'B1电梯厅东侧转角',
)

/** An order whose work has started this morning. */
export function begun(given: NewOrder, engineer: User, helpers: string[], since: number): WorkOrder {
  // The order is sent out 20 hours before the work starts, and the whole team signs in at the
  // start.
  const work = at(since - 20 * HOUR, () => sendOut(given, engineer, helpers, since))
  const team = [engineer, ...helpers.map((id) => who(id)!)]
  at(since, () => team.forEach((one) => signIn(work, one, hereFor(orderOf(work), one))))
  return work
}

/** Adds photos to the steps of some points, or of all. */
function prove(
  work: WorkOrder,
  engineer: User,
  pointIds?: string[],
  judge: (index: number) => Verdict = () => VERDICTS.pass,
) {
  const { networkName } = siteOf(orderOf(work))
  // The index runs on across all chosen points and counts required steps only, so a judge sees 0
  // to 32 for 11 points with 3 required steps each.
  stepsOf(work.orderCode)
    .filter((task) => !pointIds || pointIds.includes(task.pointId))
    .flatMap((task) => task.items.filter((item) => item.required))
    .forEach((item, index) =>
      addResult(item.id, photo(engineer.id, item.name, networkName), engineer.id, () => judge(index)),
    )
}

/** Orders with every kind of steps. In the lists they are below the orders of the engineer's day. */
seed('steps', ['workorders', 'provider'], () => {
  const engineer = who('13900000001')!
  const helpers = ['13900000011', '13900000009'].map((phone) => who(phone)!.id)
  // Two hours back, so that the photos added 10 minutes and an hour later still lie in the past.
  const today = now() - 2 * HOUR

  // 24 cameras, half of them finished.
  const cameras = begun(
    {
      ...install(engineer),
      networkNo: 'WD0005',
      taskSubcategory: '按点位安装摄像机',
      height: '',
      briefing: null,
      importantExplain: null,
      parcels: [],
    },
    engineer,
    helpers,
    today,
  )
  const order = orderOf(cameras)
  // The plan passed here takes the place of the order's own installation steps, which are removed.
  const points = splitByPoints(order, { names: PLACES.slice(0, 22), plan: pointPlan() })
  // These two count as added by the team and can be renamed or deleted on a phone, unlike the 22
  // above.
  addPoints(order.orderCode, PLACES.slice(22))
  addSteps(order, FEEDBACK.process, processPlan())
  // In each run of seven photos the third must be retaken and the fourth is a risk. Positions 4 to
  // 6 lie outside the array and fall back to a pass.
  const judged = (index: number) =>
    [VERDICTS.pass, VERDICTS.pass, VERDICTS.retake, VERDICTS.risk][index % 7] ?? VERDICTS.pass
  at(today + 10 * MINUTE, () =>
    prove(
      cameras,
      engineer,
      points.slice(0, 11).map(({ id }) => id),
      judged,
    ),
  )
  // A photo whose check takes long, and a step with the greatest number of photos.
  at(now() + 90 * DAY, () => prove(cameras, engineer, [points[11]!.id]))
  // The next point after the one with the slow check, so that the two cases don't mix.
  at(today + HOUR, () => photograph(cameras, engineer, points[12]!.id, 200))

  vehicles(engineer, helpers, today - MINUTE)
  mended(engineer)
})

/** Three vehicles: one is finished, one was refused, one is new. */
function vehicles(engineer: User, helpers: string[], since: number) {
  const given = { ...install(engineer), networkNo: 'WD0006', taskSubcategory: '车载视频设备安装' }
  const work = begun(
    { ...given, height: '', briefing: null, importantExplain: null, parcels: [] },
    engineer,
    helpers,
    since,
  )
  const order = orderOf(work)
  // The third vehicle isn't picked out, as it stays without answers, photos or reports.
  const [done, refused] = splitByPoints(order, {
    word: '车辆',
    vehicles: true,
    form: vehicleForm(),
    plan: vehiclePlan(),
    names: ['苏E·7K218', '苏E·3M906', '苏E·挂5521'],
  })
  addDebugging(order, 2)
  // With 17 characters and no other vehicle using it, this number is accepted, which a device
  // report in the maker's steps requires.
  fillForm(done!, JSON.stringify(vehicleForm('LZGJR4V69NX012345')), true, engineer.id)
  report(done!, true)
  // This number has 12 characters, so the form is returned with a complaint that states the
  // length.
  fillForm(refused!, JSON.stringify(vehicleForm('LZGJR4V69NX0')), true, engineer.id)
  // Limited to the finished vehicle; without the list of ids, the steps of all three would get
  // photos.
  prove(work, engineer, [done!.id])
}

/** An order of last week that was returned: a photo, a film and a mark must be rectified. */
function mended(engineer: User) {
  const since = now() - 4 * DAY
  const given = { ...atShop(engineer, 0), networkNo: 'WD0103', signInRange: null }
  const work = begun(given, engineer, [], since)
  const items = stepsOf(work.orderCode).flatMap((task) => task.items)
  // Covers the required steps. The film and the mark below go to optional ones, which are still
  // empty.
  at(since + HOUR, () => prove(work, engineer))
  at(since + 2 * HOUR, () => {
    const film = items.find(({ evidence }) => evidence === '3')!
    // A film is stored as its cover picture: the cover refers to the film through video, and its
    // own code is what the step receives.
    const cover = madeFile(
      `${film.name}-001.png`,
      {
        picture: {
          scene: 'store',
          hue: 210,
          title: film.name,
          line: siteOf(orderOf(work)).networkName,
          taken: true,
        },
      },
      { attachCode: `video_cover_${newCode()}`, video: briefing().attachCode, owner: engineer.id },
    )
    addResult(film.id, cover.attachCode, engineer.id, () => VERDICTS.pass)
    // Leaves out the film's step, which is optional too but already has a result.
    const absent = items.find((item) => !item.required && item !== film)!
    markNotApplicable(absent.id, '现场不涉及该作业内容', '', engineer.name)
    endDay(work, engineer, true)
  })
  // The work ended 94 hours ago, so the return 5 hours ago comes after it.
  at(now() - 5 * HOUR, () =>
    sendBack(orderOf(work), '现场清理不彻底，设备铭牌反光看不清，请整改后重新拍摄。', engineer.id),
  )
}

/** Adds this number of photos to the second step of a point. */
function photograph(work: WorkOrder, engineer: User, pointId: string, count: number): void {
  // Takes the first installation task of the point, which must have at least two steps, as those
  // of pointPlan do.
  const [task] = stepsOf(work.orderCode, FEEDBACK.implement, pointId)
  const { id, name } = task!.items[1]!
  const { networkName } = siteOf(orderOf(work))
  for (let index = 0; index < count; index++)
    addResult(id, photo(engineer.id, name, networkName), engineer.id, () => VERDICTS.pass)
}

/** For testing long lists. */
scenario('many-points', () => {
  const engineer = who('13900000001')!
  // Both orders have the same place and engineer, so the taskSubcategory is what tells them apart.
  const lay = (count: number, taskSubcategory: string) => {
    const given = { ...install(engineer), networkNo: 'WD0005', taskSubcategory, briefing: null, height: '' }
    const work = begun(given, engineer, [], now() - HOUR)
    const names = Array.from({ length: count }, (_, index) => `${index + 1}号摄像机`)
    return { work, points: splitByPoints(orderOf(work), { names, plan: pointPlan() }) }
  }
  // Tests the number of points alone, so no photos are added.
  lay(200, '200个点位')
  // Tests many photos instead: 10 at the first point and 200 at the second.
  const { work, points } = lay(20, '20个点位')
  photograph(work, engineer, points[0]!.id, 10)
  photograph(work, engineer, points[1]!.id, 200)
})
