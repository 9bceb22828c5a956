/*
 * Creates ratings for one provider's finished work orders, so that lists and averages have
 * something to show. It takes an even sample of the orders and derives scores, author, words and
 * tags from the position in the sample by remainders. Without random numbers, the same orders give
 * the same scores on each run.
 */
import { DAY, HOUR } from '../../../src/lib/time'
import type { Scores } from '../../../src/api/records/appraisal'
import { WORK } from '../../../src/api/records/states'
import { now } from '../../clock'
import { seed } from '../../scenarios'
import { newId } from '../../store'
import { users } from '../../who'
import { PROVIDERS } from '../accounts/seed'
import { siteOf } from '../orders/model'
import { orderOf, workOrders } from '../workorders/model'
import { appraisals, KEYS } from './model'

const PRAISE = [
  '师傅准时到场，讲解很清楚，走之前把现场打扫干净了。',
  '',
  '布线整齐，画面清晰，店长很满意。',
  '沟通顺畅，资料一次提交到位。',
  '',
  '临时加了两个点位也耐心处理了。工程师先和物业确认了施工时间，又把吊顶上原来的旧线一起理顺，验收时逐路演示了画面和回放，下次还希望派他来。',
]
const BLAME = ['比约定时间晚到了一小时，而且没有提前通知。', '标签没有贴全，第二次上门才补齐。', '']
const TAGS = ['准时到达', '穿戴规范', '讲解清楚', '现场整洁', '技术过硬']

/** The number of a provider's orders that were rated in the year. */
const RATED = 60

/** Ratings for a year of work. */
seed('appraisals', ['settlements'], () => {
  const { supplierId } = PROVIDERS.a
  // Only work finished more than two days ago is used, which leaves recent orders for rating by
  // hand. The newest comes first, so low counts below mean recent work.
  const all = workOrders
    .filter((one) => one.workStatus === WORK.done && orderOf(one).supplierId === supplierId)
    .filter(({ completeTime }) => !!completeTime && completeTime < now() - 2 * DAY)
    .sort((a, b) => b.completeTime! - a.completeTime!)
  // Picks an order whenever the scaled index reaches a new whole number. Of 150 orders, the
  // indexes 0, 3 and 5 are the first taken. With 60 orders or fewer, all are taken.
  const rated = all.filter(
    (_, index) => Math.floor((index * RATED) / all.length) !== Math.floor(((index - 1) * RATED) / all.length),
  )
  rated.forEach((work, count) => {
    const order = orderOf(work)
    const isBad = count % 13 === 5
    // Bad ratings alternate between 2 and 3. In others a criterion sometimes loses a point, how
    // often depends on the engineer's id: for 100001 the divisor is 5 + 3 = 8, so at count 0 only
    // the first criterion drops to 4. Every ninth rating loses one more point throughout. Even
    // when that meets a bad one, as at count 31, no score falls below 1.
    const scores = KEYS.map((key, row) => {
      const less = isBad
        ? 2 + ((count + row) % 2)
        : (count * 7 + row * 3) % ((Number(work.operatorId) % 12) + 3) === 0
          ? 1
          : 0
      return [key, 5 - less - (count % 9 === 4 ? 1 : 0)] as const
    })
    // Every tenth rating stands for a project: it gets no work order code and always comes from
    // the project manager.
    const isProject = count % 10 === 3
    appraisals.add({
      id: newId(),
      orderCode: order.orderCode,
      supplierId,
      time: Math.min(now(), work.completeTime! + (1 + (count % 8)) * HOUR),
      by: isProject || count % 4 === 1 ? '1' : '2',
      ...(!isProject && { workOrderCode: work.workOrderCode }),
      networkName: siteOf(order).networkName,
      engineerId: work.operatorId,
      engineerName: users.get(work.operatorId)!.name,
      scores: Object.fromEntries(scores) as unknown as Scores,
      words: (isBad ? BLAME : PRAISE)[count % (isBad ? BLAME : PRAISE).length]!,
      tags: isBad ? [] : TAGS.filter((_, index) => (count + index) % 3 === 0),
    })
  })
})
