import { DAY } from '../../../src/lib/time'
import type { Scores } from '../../../src/api/records/appraisal'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { seed } from '../../scenarios'
import { newId } from '../../store'
import { PROVIDERS } from '../accounts/seed'
import { sites } from '../orders/model'
import { engineersOf } from '../people'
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

/** A year of 60 ratings for twelve engineers. */
seed('appraisals', ['projects', 'persons'], () => {
  const { supplierId } = PROVIDERS.a
  const engineers = engineersOf(supplierId).slice(0, 12)
  const places = sites.all()
  for (let count = 0; count < 60; count++) {
    // The first have worked the most.
    const place = count < 12 ? count : Math.floor((((count * 37) % 100) / 100) ** 2 * engineers.length)
    const engineer = engineers[place]!
    const isBad = count % 13 === 5
    const scores = KEYS.map((key, row) => {
      const less = isBad ? 2 + ((count + row) % 2) : (count * 7 + row * 3) % (place + 3) === 0 ? 1 : 0
      return [key, 5 - less - (count % 9 === 4 ? 1 : 0)] as const
    })
    const time = now() - (2 + count * 5) * DAY - (count % 8) * 3_600_000
    const orderCode = `FW${date(time, 'yyyyMMdd')}${String(900 + count).padStart(4, '0')}`
    const isProject = count % 10 === 3
    appraisals.add({
      id: newId(),
      orderCode,
      supplierId,
      time,
      by: isProject || count % 4 === 1 ? '1' : '2',
      ...(!isProject && { workOrderCode: `${orderCode}-1` }),
      networkName: places[count % places.length]!.networkName,
      engineerId: engineer.id,
      engineerName: engineer.name,
      scores: Object.fromEntries(scores) as unknown as Scores,
      words: (isBad ? BLAME : PRAISE)[count % (isBad ? BLAME : PRAISE).length]!,
      tags: isBad ? [] : TAGS.filter((_, place) => (count + place) % 3 === 0),
    })
  }
})
