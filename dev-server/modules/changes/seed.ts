import { DAY, HOUR } from '../../../src/lib/time'
import { date } from '../../../src/lib/date'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { who } from '../../who'
import { addSiteNear, projects } from '../orders/model'
import { orderOf } from '../workorders/model'
import { atShop, beginDay, day, sendOut } from '../workorders/seed'
import { decide, report } from './problems'

/** A store whose orders have a reported problem in each state. */
seed('changes', ['workorders', 'persons'], () => {
  const engineer = who('13900000001')!
  const project = {
    ...projects.get('XM260023')!,
    projectCode: 'XM260041',
    projectName: '青禾书局门店改造',
    secondBizName: '连锁项目',
    notices: [],
  }
  projects.add(project)
  /** Sent out the day before the visit. */
  const shop = (networkNo: string, networkName: string, visit: number, needCompletionTime: number) => {
    addSiteNear('WD0101', networkNo, networkName)
    const given = { ...atShop(engineer, 0), networkNo, projectCode: project.projectCode }
    // Other seeds expect the engineer's newest orders to be theirs, so these are a few hours older, at any time of the
    // day.
    return at(Math.min(visit - DAY, now() - 6 * HOUR), () =>
      sendOut({ ...given, needVisitTime: visit, needCompletionTime }, engineer, [], visit),
    )
  }
  shop('WD7201', '青禾书局平江万达店', day(1, 9), day(3, 18))
  const name = '青禾书局石湖店（含二层活动区、地下书库和外摆咖啡区）'
  const work = shop('WD7200', name, day(-5, 9), day(1, 18))
  const order = orderOf(work)
  const tell = (days: number, problemType: string, problemDetails: string, visit = 3) =>
    at(now() - days * DAY, () =>
      report(order, engineer, {
        orderCode: order.orderCode,
        projectCode: project.projectCode,
        problemType,
        problemDetails,
        visitTime: date(now() + visit * DAY),
      }),
    )
  const rain = tell(5, '改日上门-天气原因', '大雨无法进行室外布线，与店长约定改到周末。')
  at(now() - 4.5 * DAY, () => decide(rain, true))
  beginDay(work, engineer, now() - 4 * DAY, 2)
  decide(tell(2.5, '用户取消', '店长表示活动区暂不改造。'), false)
  tell(2, '延期完成-货不齐全', '吸顶摄像机缺 2 台，厂家预计三天后发货。')
  tell(
    1,
    '延期完成-网电未通',
    '二层弱电井未通电，物业答复需等待供电部门验收。现场已完成支架与线缆敷设，通电后半天内可以调试完毕，请协助催促物业并同步门店开业时间。',
    4,
  )
})
