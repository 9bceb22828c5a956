/*
 * Generates many people from short lists of names and puts them into contact lists and one large
 * team. The people are built once, when the module loads, and `directory` and `crowd` take them
 * from the same list, `crowd` by fixed positions. `crowd` needs them to be known users, because
 * `createTeam` leaves out accounts that `userOf` doesn't find. Teams, notices and requests are
 * made under a clock set back, so that they spread over the past.
 */
import { INVITED } from '../../../src/api/records/contact'
import { MINUTE } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { scenario } from '../../scenarios'
import { users } from '../../who'
import { CUSTOMERS, staff } from '../people'
import { friends } from './people'
import { invite, invitations, publish } from './teamDesk'
import { createTeam } from './teams'

/** Many people, for testing long lists: 300 people of the maker, with names for every letter. */

const DAY = 1440

/**
 * One character for each surname, since the string is split into characters and indexed by
 * position.
 */
const SURNAMES =
  '艾安敖白鲍毕柏卞曹陈程崔蔡曾单邓丁董杜戴鄂范方冯傅樊高葛龚郭顾韩郝何洪胡贾江姜蒋金孔康柯寇李梁林刘卢马毛孟苗莫倪聂宁牛潘庞裴彭齐钱乔秦仇任荣阮芮沙邵沈施石谭汤唐陶田万汪王韦魏夏向萧解徐严颜杨姚叶翟张赵郑钟'
const GIVEN = ['志强', '雨桐', '建国', '思远', '晓雯', '海涛', '梦洁', '文博', '佳宁', '子轩', '丽华']
const DEPARTMENTS = ['澜图华东服务部', '澜图华北服务部', '澜图备件中心', '澜图培训中心', '澜图质量管理部']
const OTHERS = ['欧阳明月', '360安全值班', '7号仓库', '3M胶带供应', 'Alan Wu', 'eric 陈', '★夜班总机']

/**
 * Round 0 gives neighbouring surnames different given names (艾志强, 安雨桐); each later round uses one
 * given name for all surnames. Round 1 therefore makes 安雨桐 a second time.
 */
const names = [
  ...OTHERS,
  ...GIVEN.flatMap((given, round) =>
    [...SURNAMES].map((one, index) => one + (round ? given : GIVEN[index % GIVEN.length]!)),
  ),
]
/**
 * Duplicates go before the cut, so 300 different names remain, numbered 901001 to 901300.
 */
const DIRECTORY = [...new Set(names)]
  .slice(0, 300)
  .map((name, index) => staff(String(901001 + index), name, DEPARTMENTS[index % DEPARTMENTS.length]!))

/** All of them are contacts of 12. */
export function directory(): void {
  for (const person of DIRECTORY) {
    users.add(person)
    const friend = person.imAccount!
    friends.add({ id: `im12 ${friend}`, account: 'im12', friend, remark: '' })
  }
}

/** For testing long lists: a thousand contacts of 01. */
scenario('many-friends', () => {
  // The number at the end keeps the names apart: 1 gives 安雨桐1 with user number 910001.
  for (let number = 1; number <= 1000; number++) {
    const name = `${SURNAMES[number % SURNAMES.length]}${GIVEN[number % GIVEN.length]}${number}`
    const { imAccount: friend = '' } = users.add(
      staff(String(910000 + number), name, DEPARTMENTS[number % DEPARTMENTS.length]!),
    )
    friends.add({ id: `im01 ${friend}`, account: 'im01', friend, remark: '' })
  }
})

/** A team of 60 with three managers, one of them 01, with many requests to join and many notices. */
export function crowd(): void {
  const engineers = ['im01', 'im02', 'im05', 'im12', 'im900001', 'im900011']
  // Positions 20 to 72 are 53 people; with six engineers and the owner they make 60.
  const others = DIRECTORY.slice(20, 73).map(({ imAccount }) => imAccount!)
  const team = at(now() - 400 * DAY * MINUTE, () =>
    createTeam('im00', '西区维保', [...engineers, ...others], { joinMode: 1 }),
  )
  for (const member of team.members)
    if (['im01', 'im900001', 'im900011'].includes(member.accountId)) member.memberRole = 2

  // Number 1 is 225 days old and number 25 is 9 days old, all later than the team itself. Number
  // 20 is the pinned one.
  for (let number = 1; number <= 25; number++)
    at(now() - (26 - number) * 9 * DAY * MINUTE, () =>
      publish(
        team.teamId,
        ['im00', 'im01', 'im900001'][number % 3]!,
        noticeOf(number),
        number === 20 ? 1 : 0,
      ),
    )

  // These 45 positions don't overlap with the members above, so nobody asks to join twice over.
  const wanting = DIRECTORY.slice(100, 145).map(({ imAccount }) => imAccount!)
  wanting.forEach((person, index) => {
    // The members were added in groups of three.
    const days = 60 - Math.floor(index / 3) * 4
    // The first three people were invited 60 days ago, the last three 60 - 14 * 4 = 4 days ago.
    at(now() - days * DAY * MINUTE, () =>
      invite(team.teamId, ['im02', 'im05', 'im12'][Math.floor(index / 3) % 3]!, [person]),
    )
  })
  for (const one of invitations.filter(({ tid }) => tid === team.teamId)) {
    const index = wanting.indexOf(one.receptionId)
    // In each group of three the first is refused, the second approved and the third still waits.
    if (index % 3 < 2)
      Object.assign(one, { inviteState: index % 3 ? INVITED.approved : INVITED.refused, decidedBy: 'im00' })
  }
}

/**
 * Numbers divisible by 4 get the long text with several lines, which includes the pinned number
 * 20.
 */
const noticeOf = (number: number) =>
  number % 4
    ? `第 ${number} 周巡检安排已更新，请各组按表到点，遇门店闭店先拍照再改期。`
    : [
        `第 ${number} 周维保要求：`,
        '1. 到点先和店长确认可以施工的时间，早高峰和盘点日不进店。',
        '2. 更换硬盘前导出最近 30 天录像，导出不了的当场联系值班台。',
        '3. 梯子、安全绳每次使用前检查，照片传到工单。',
        '4. 旧件贴好标签，周五前寄回备件中心，单号发在本群。',
        '5. 离店前请店长在手机上签字，没签字的不算完成。',
      ].join('\n')

/** The members of a process team, which includes the customer. */
export const processTeam = {
  members: ['im900002', CUSTOMERS[0]!.imAccount!],
  team: {
    processNo: 'BJ2701010008',
    projectNo: 'XM260018',
    projectName: '云栖里商业广场安防改造一期',
    customerUserName: CUSTOMERS[0]!.name,
  },
}
