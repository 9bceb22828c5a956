/*
 * Fills the community with salons, banners and an announcement, and offers a scenario with many
 * more posts. Banners link to posts, courses, circles and salons, so the seed names posts and
 * courses as what it needs first. Times are counted from now, which keeps some salons ahead and
 * others past whenever the seed runs. Salon numbers come from positions in the list, so its order
 * matters.
 */
import { CONTENT } from '../../../src/api/records/content'
import { date } from '../../../src/lib/date'
import { DAY, HOUR } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { scenario, seed } from '../../scenarios'
import { users, who } from '../../who'
import { circles } from '../community'
import { posts, postsFor } from '../content'
import { filmOf } from '../content/films'
import { commentsBelow } from '../content/comments'
import { addPost, type Post } from '../content/posts'
import { TOPICS } from '../content/topics'
import { STAFF } from '../people'

import { madeFile } from '../files'
import type { Drawing } from '../files/drawings'
import type { Sign } from '../files/signs'
import { posters, told, type Poster } from './posters'
import { salons, type StoredSalon } from './salons'

const picture = (name: string, drawing: Drawing) => madeFile(`${name}.jpg`, { picture: drawing }).attachCode

/**
 * The name must be exactly that of a circle; otherwise seeding stops with an error here.
 */
const circleAt = (name: string) => circles.find((one) => one.name === name)!.id

interface Planned {
  title: string
  circle: string
  /**
   * Whatever `who` finds a person by: the entries below use account names and a phone number.
   */
  speaker: string
  /** The number of days from today. */
  day: number
  shows: Pick<Drawing, 'scene' | 'view'>
  /** The recording of a past event. */
  film?: Sign
  address?: string
  text: string[]
}
const SALONS: Planned[] = [
  {
    title: '雨天也不掉线：室外摄像机防水实战',
    circle: '视频监控实战',
    speaker: 'qx900011',
    shows: { scene: 'camera', view: 'site' },
    day: 3,
    address: '苏州培训中心一楼报告厅',
    text: ['防水盒、滴水弯和接地，三十张现场照片讲清楚。', '带上您的疑难照片，现场分析。'],
  },
  {
    title: '夜视发白怎么调',
    circle: '视频监控实战',
    speaker: 'qx900004',
    shows: { scene: 'camera', view: 'night' },
    day: -12,
    film: 'camera',
    text: ['补光、反光和宽动态的取舍，附一个完整的调试过程。'],
  },
  {
    title: '一天装完二十台门禁',
    circle: '门禁与通行',
    speaker: 'qx900013',
    shows: { scene: 'door' },
    day: 6,
    address: '苏州培训中心二楼 203 室',
    text: ['从分料、预接线到调试的排班方法。', '现场提供茶歇，请提前登记。'],
  },
  {
    title: '屋顶施工的安全边界',
    circle: '屋顶光伏人',
    speaker: '13900000005',
    shows: { scene: 'inverter', view: 'site' },
    day: -30,
    film: 'inverter',
    text: ['哪些活必须两个人干，哪些天气必须停。'],
  },
]

interface Written {
  title: string
  /**
   * Each line becomes a paragraph of HTML without escaping, so a "<" in it would count as markup.
   */
  lines: string[]
}
const CHECKS: Written = {
  title: '出发前的十二个检查点',
  lines: [
    '工单：地址和楼层、现场联系人、上门时间、进场要求。',
    '货：数量和型号与清单一致，配件和螺丝齐全，备一段网线。',
    '工具：电钻和电池、测线仪、登高梯、安全帽和安全绳。',
    '手机：电量充足，工单和图纸已经打开过一次，没有信号也能看。',
  ],
}
const RULES: Written = {
  title: '社区公约更新：发布现场照片前，请先遮住客户信息',
  lines: [
    '门牌、人脸、车牌和屏幕上的业务数据，发布前请用照片编辑器遮住。',
    '转发图纸和报价前，请先征得项目经理同意。',
    '收到举报的内容会先下架再核实，核实无误后恢复。',
  ],
}
/** Publishes a post by the maker's people for everybody; answers its number. */
const write = ({ title, lines }: Written): string =>
  addPost(STAFF.assistant, {
    kind: CONTENT.article,
    title,
    categoryId: '8',
    circleNo: '',
    state: 'published',
    time: now() - 40 * DAY,
    text: lines.map((line) => `<p>${line}</p>`).join(''),
  }).id

// The order of the calls to put decides the banners' ids, as each takes its number from the size
// of the collection: starting empty, AD101, then AD102.
seed('posters', ['posts', 'courses'], () => {
  // Searches as a visitor and outside circles, so that everybody can open what the banner links
  // to. At least one post must fit.
  const free = (kind: Poster['linkType'], fits: (post: Post) => boolean = () => true) =>
    postsFor(undefined, { kind }).find((post) => !post.circleNo && fits(post))!
  const isAnswered = ({ id }: Post) => commentsBelow(id).length > 0
  const put = (
    place: string,
    [adName, line, scene]: [string, string, Drawing['scene']],
    linkType: Poster['linkType'],
    linkNo: string,
  ) =>
    posters.add({
      id: `AD${101 + posters.size}`,
      put: place,
      adName,
      adImg: picture(adName, { scene, title: adName, line, width: 1404, height: 600 }),
      linkType,
      linkNo,
      views: 0,
    })

  // Only people with a role become guests. The first salon takes places 0, 3, 6 and so on, the
  // second 2, 5, 8, so the guest lists differ.
  const readers = users.filter(({ roleList }) => !!roleList.length)
  SALONS.forEach(({ circle, speaker, day, title, text, shows, film, address = '' }, index) => {
    // setHours answers the time in milliseconds. Each salon begins at 19:30 local time and ends at
    // 21:00, and as the days are at least three away, the hour of seeding doesn't change its
    // state.
    const begin = new Date(now() + day * DAY).setHours(19, 30, 0, 0)
    const one: StoredSalon = {
      id: `SL${101 + index}`,
      title,
      circleNo: circleAt(circle),
      speakerId: who(speaker)!.id,
      picture: picture(title, { ...shows, width: 960, height: 540 }),
      begin,
      end: begin + 1.5 * HOUR,
      address,
      text: text.map((line) => `<p>${line}</p>`).join(''),
      film: film ? filmOf({ film }).film : '',
      guests: readers.filter((_, place) => (place + index) % 3 === 0).map(({ id }) => id),
    }
    salons.add(one)
  })

  // The post is written while the arguments are evaluated, so its number exists before the banner
  // is stored.
  put(
    'community',
    ['一次做对，少跑一趟', '十二个检查点，出发前看一遍', 'helmet'],
    CONTENT.article,
    write(CHECKS),
  )
  // The date and the number SL101 both belong to the first entry of SALONS. Another entry in its
  // place would make the banner lead to the wrong talk.
  put(
    'community',
    ['室外摄像机防水实战', `${date(now() + SALONS[0]!.day * DAY, 'M月d日')}晚上，苏州培训中心见`, 'camera'],
    'salon',
    'SL101',
  )
  put('community', ['找到你的圈子', '同行都在这里交流', 'talk'], 'circle', circleAt('弱电布线'))
  put('film', ['三分钟学会一招', '每周更新', 'worksite'], CONTENT.film, free(CONTENT.film).id)
  put('course', ['三门基础课', '学完就能接单', 'certificate'], CONTENT.course, 'KC1001')
  // The banner promises answers, so the question must have at least one comment.
  put(
    'circle',
    ['新人第一问', '资深专家当天解答', 'talk'],
    CONTENT.question,
    free(CONTENT.question, isAnswered).id,
  )
  for (const { circle: name, film: sign } of TOPICS.slice(0, 2)) {
    const circleNo = circleAt(name)
    // The article with the most views that a visitor may read in this circle. Each of the two
    // circles needs one, or reading its id fails.
    const [best] = postsFor(undefined, { kind: CONTENT.article, circleNo }).sort((a, b) => b.views - a.views)
    // put takes no circle, so it is added afterwards. Without it, getWikiBanner would show the
    // banner on the main page of every circle.
    Object.assign(put('circleMain', [`${name}精选`, '本月最受欢迎', sign], CONTENT.article, best!.id), {
      circleNo,
    })
  }

  // The clock is set back for everything inside: the announcement is one day old, and its post,
  // which write dates 40 days back, is 41 days old.
  at(now() - DAY, () =>
    told.add({
      id: 'TZ101',
      adName: '社区公约更新：发布现场照片前，请先遮住客户信息',
      time: now(),
      linkType: CONTENT.article,
      linkNo: write(RULES),
      readBy: [],
    }),
  )
})

/** For testing feeds with the posts of many years. */
scenario('many-posts', () => {
  const all = posts.all()
  // A post P gets the copies P1 to P4, which are 100, 200, 300 and 400 days older than it.
  for (let round = 1; round <= 4; round++)
    for (const post of all)
      posts.add({ ...post, id: `${post.id}${round}`, time: post.time - round * 100 * DAY })
})
