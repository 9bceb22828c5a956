/*
 * Fills one account's inbox with 300 routine messages from the texts in SAID, spread over most of
 * a year, and a few newer ones with scenes of their own. The read flags are set last, because that
 * pass goes over the messages of all people and counts from the newest.
 */
import { CONTENT } from '../../../src/api/records/content'
import { DAY, HOUR } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { posts } from '../content/posts'
import { messages, tell } from './messages'

const SITES = ['云栖里商业广场', '锦澜便利观前店', '鹿城体育中心', '震泽游客中心', '金鸡湖写字楼B座']
/** Samples of messages without a page. */
const SAID: ((site: string, index: number) => [title: string, content: string])[] = [
  (site) => ['签到提醒', `${site}的工程师今日已签到，请关注现场进度。`],
  (site, index) => [
    '保险到期提醒',
    `${site}项目有 ${1 + (index % 3)} 名工程师的保险将于三天后到期，请及时续保。`,
  ],
  (site) => ['日志提醒', `${site}昨日的现场日志尚未提交，请提醒工程师补充。`],
  (_, index) => [
    '系统维护通知',
    `系统将于今晚 23:${10 + (index % 5) * 10} 起维护约 30 分钟，期间可能无法提交反馈。`,
  ],
  (site) => [
    '设备到货提醒',
    `${site}的设备已由物流签收，请安排人员清点，如有短缺、破损请在 24 小时内通过“问题反馈”登记并附上外包装照片。`,
  ],
]

seed('messages', ['costs', 'signMonth', 'pool', 'posts', 'settlements', 'childProjects', 'materials'], () => {
  const start = now()
  // A higher index is always older: the step is 26 hours, and the extra 0 to 6 hours can shorten
  // the gap to 20 at the least, as between 6 (162 hours) and 7 (182).
  for (let index = 0; index < 300; index++)
    at(start - 3 * DAY - index * 26 * HOUR - (index % 7) * HOUR, () => {
      const [title, content] = SAID[index % SAID.length]!(SITES[(index * 3) % SITES.length]!, index)
      tell('13900000000', { title, content, scene: 0 })
    })
  at(start - 20 * HOUR, () =>
    tell('13900000000', {
      title: '服务商城订单已发货',
      content: '您在服务商城购买的登高安全带已发货，点击查看物流。',
      scene: 51001,
      extCode: 'SC2027010001',
    }),
  )
  at(start - 26 * HOUR, () =>
    tell('13900000000', {
      title: '未接来电',
      content: '陆远航刚才邀请您语音通话，您没有接听。',
      scene: 61783,
    }),
  )
  const article = posts.filter(
    ({ kind, state, circleNo }) => kind === CONTENT.article && state === 'published' && !circleNo,
  )[0]
  if (article)
    at(start - 30 * HOUR, () =>
      tell('13900000000', {
        title: '为您推荐一篇文章',
        content: `《${article.title}》与您近期的项目有关，点击阅读。`,
        scene: 91000,
        extCode: article.id,
      }),
    )
  // The newest messages of each person are unread.
  const unread = new Map<string, number>()
  for (const message of messages.all().sort((a, b) => b.sendTime - a.sendTime)) {
    // Counts the newer messages of the same person. With 0 to 5 of them the flag stays as it is;
    // the seventh newest is the first marked as read.
    const count = unread.get(message.userId) ?? 0
    if (count >= 6) message.readFlag = '1'
    unread.set(message.userId, count + 1)
  }
})
