/*
 * Fills the chat module with its starting data: a long chat between 00 and 01, project teams,
 * contacts, saved messages and unread counts. Helpers post content at a given age in minutes,
 * while `at` moves the clock for actions that take no time of their own, such as creating a team.
 * The order of the calls in `seed` matters, because later steps look up teams and messages that
 * earlier ones have stored. Unread counts are reset near the end, and `tonight` then adds the
 * messages that come after that reset.
 */
import { INVITATION } from '../../../src/api/records/card'
import { msgType } from '../../../src/lib/im/message'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { who } from '../../who'
import type { Recipe } from '../files/made'
import { projects } from '../orders/model'
import { conversations, marksIn, messages, post, type Talk } from './model'
import { friends, subsets } from './people'
import { answering, endedCall, endedMeeting, recordOf, samples } from './samples'
import { saveFor } from './saved'
import { lateComer } from './seedChat'
import { earlier, tonight } from './seedList'
import { crowd, directory } from './seedPeople'
import { attached, card, film, paper, picture, say, voice, type Content } from './seedParts'
import { MINUTE } from '../../../src/lib/time'
import { invite, publish } from './teamDesk'
import { addMembers, createTeam } from './teams'

/**
 * In minutes, like the ages given to `say`. Calls of `at` need a point in time, so they multiply
 * by MINUTE first.
 */
const DAY = 1440

/** The cards in the seeded chat; those that need a reply are added separately. */
const SENT: (keyof typeof samples)[] = [
  '会议',
  '文字通知',
  '图文通知',
  '页面通知',
  '证书即将过期',
  '证书过期',
  '订单提醒',
  '笔记',
  '多按钮',
  '富文本',
  '服务评价',
  '知识',
  '课程',
  '招标',
  '流程',
]
const FILES: [name: string, recipe: Recipe][] = [
  [
    '点位与设备清单.xlsx',
    {
      excel: [
        ['点位', '型号', '数量'],
        ['东门', 'LT-C420', 2],
        ['中庭', 'LT-D210', 2],
      ],
    },
  ],
  ['进场函.docx', { word: [{ title: '进场函', text: ['我司工程师将按约定时间进场施工，请予协助。'] }] }],
  ['现场照片.zip', { zip: [] }],
]

/** The chat of 00 and 01: some weeks with every kind of message. The second argument is the time in minutes ago. */
function talk(): void {
  // Returns the stored message, which later steps need for quoting, revoking or forwarding it.
  // `other` is defined below but is first used when `one` is called, after both exist.
  const one = (from: '00' | '01', minutes: number, content: Content) =>
    say(`im${from}`, other(from), minutes, content)
  // A conversation is seen from the writer's side, so its target is the other person.
  const other = (from: '00' | '01'): Talk => ({ kind: 1, target: from === '00' ? 'im01' : 'im00' })
  // A sample is a function of the account and the conversation, since a card can depend on who
  // sends it and where.
  const send = (from: '00' | '01', minutes: number, name: keyof typeof samples) =>
    one(from, minutes, samples[name]!(`im${from}`, other(from)))

  const past: [from: '00' | '01', text: string][] = [
    ['00', '远航，锦澜便利石路店的单子派给你了。'],
    ['01', '看到了，明天上午去。'],
    ['00', '店长姓值班，电话打座机。'],
    ['01', '好。'],
    ['01', '店里让等到十点半，早高峰不让进。'],
    ['00', '没事，你先把木渎店的旧硬盘取了。'],
    ['01', '取到了，贴好标签放车上。'],
    ['00', '辛苦，晚上发个日志。'],
    ['01', '石路店做完了，4 路画面都正常。'],
    ['00', '收货单签了吗？'],
    ['01', '签了，拍在工单里。'],
    ['00', '太好了。下周云栖里要开工，你带队。'],
    ['01', '几个人？'],
    ['00', '你、大勇，还有丽努尔。'],
    ['01', '登高的活儿多吗？'],
    ['00', '一层 6 台枪机，都在 2 米到 5 米。'],
    ['01', '那要带人字梯，我去仓库领。'],
    ['00', '仓库只有 3 米的，5 米的找物业借。'],
    ['01', '行。'],
    ['00', '保险记得提前买。'],
    ['01', '昨天买好了，三个人都有。'],
    ['00', '👍'],
    ['01', '独墅湖那边的交换机还没到。'],
    ['00', '我催一下，物流说明天。'],
    ['01', '好的，不急。'],
    ['00', '观前店说画面有点糊，你有空去看看。'],
    ['01', '顺路，下午去。'],
    ['01', '镜头上有膜没撕……'],
    ['00', '哈哈哈哈'],
    ['01', '已经清楚了。'],
  ]
  // The first line is 12960 minutes old and each further one 395 minutes younger; the thirtieth is
  // 12960 - 29 × 395 = 1505 minutes old. With more than 33 lines the last ones would lie in the
  // future.
  past.forEach(([from, text], index) => one(from, 9 * DAY - index * 395, text))

  one('01', 3 * DAY, picture('配电箱', 'cabinet', '配电箱 B1-03'))
  one('01', 3 * DAY - 1, '这个箱子没有接地排，要不要报问题？')
  // Kept because the next message is an answer that quotes it.
  const asked = one('00', 3 * DAY - 4, voice(6, '这个先拍照再报问题，拍的时候把箱号一起带上。'))
  one('01', 3 * DAY - 6, answering('好，我先拍照再报', asked))
  one('00', 2 * DAY, paper('云栖里一层点位表', ['出入口 2 台', '收银区 3 台', '连廊 3 台']))
  one('00', 2 * DAY - 1, paper('防区密码表（内部资料）', ['一层 4 个防区', '二层 6 个防区'], who('im00')!.id))
  one('00', 2 * DAY - 2, film())
  one('00', 2 * DAY - 3, '开工前三个人都看一遍这个交底。')
  one('01', 2 * DAY - 30, '看完了。')
  send('01', 1800, '订单')
  one('01', 1799, '这单的网点名称好像不对。')
  // Two times are at work: the call is recorded as of 1794 minutes ago, and its message follows 4
  // minutes later. The call's record is made first, as an argument of `one`.
  one(
    '00',
    1790,
    at(now() - 1794 * MINUTE, () => endedCall('im00', 'im01')),
  )
  one('00', 1760, at(now() - 1780 * MINUTE, endedMeeting))
  for (const name of SENT) send('00', 1700, name)
  for (const [name, recipe] of FILES) one('00', 1690, attached(name, recipe))
  // Posted like any other message and marked as revoked afterwards, so the chat contains a
  // withdrawn message instead of a gap.
  const wrong = one('01', 1600, '后天我请假')
  wrong.serverExtension = '{"isRevoke":true}'
  // This record of a chat is kept, so that it can be put into a second record below.
  const inner = send('00', 1590, '聊天记录')
  // A person outside the chat gets the record as a part of another one.
  const outside: Talk = { kind: 1, target: 'im05' }
  // Both messages have to exist before the record that contains them. Its ages fit, too: 1590 and
  // 1404 minutes for the parts, 1400 for the whole.
  const ask = say('im00', outside, 1404, '开工前先看看我们怎么说的。')
  say('im00', outside, 1400, recordOf('im00', outside, [ask, inner]))
  one('00', 1540, '明天云栖里的活儿你带谁去？')
  one('01', 1532, '大勇跟我去，他有登高证。')
  one('00', 1530, '好，安全绳和反光背心记得带，物业查得严。')
  one('00', 190, '东门物业说货梯九点半以后才能用，别去太早。')
  one('01', 185, '收到，我九点十五到，先登记施工证。')
  one('00', 40, '点位表我发你邮箱了，一层 8 个点，先做出入口的两个。')
}

/** The team of a project, with notices and a person who wants to join. */
function project(): void {
  const manager = 'im900001'
  const others = ['im900002', 'im00', 'im01', 'im05']
  const marks = { projectNo: 'XM260018', projectName: '云栖里商业广场安防改造一期', innerProjectMark: '1' }
  // The team is made a day before its first notice. The project's number is given twice, once in
  // the team's extension as JSON and once in the marks.
  const team = at(now() - 12 * DAY * MINUTE, () =>
    createTeam(manager, '云栖里商业广场安防改造一期', others, {
      joinMode: 1,
      queryMsgSet: '0',
      serverExtension: JSON.stringify(marks),
      marks: { projectNo: marks.projectNo, teamTypeCode: '2' },
    }),
  )
  const talk: Talk = { kind: 2, target: team.teamId }
  // Publishing the notice and posting its card are separate steps with the same text; change both
  // together.
  at(now() - 11 * DAY * MINUTE, () =>
    publish(team.teamId, manager, '进场请走东侧货运通道，晚上十点以后不得使用冲击钻。', 1),
  )
  say(
    manager,
    talk,
    11 * DAY,
    card('[群公告]', { type: '1003', notice: '进场请走东侧货运通道，晚上十点以后不得使用冲击钻。' }),
  )
  say('im01', talk, 7 * DAY, '一层吊顶的检修口在哪边？')
  say('im900002', talk, 7 * DAY - 3, picture('检修口', 'store', '检修口在收银区后侧'))
  // The @ in the text is only text. The person meant is named in the extension, by his account.
  say(manager, talk, 300, {
    messageType: msgType.text,
    text: '@陆远航 明天二层物业不开放，先做一层。',
    serverExtension: JSON.stringify({
      AitPersonnel: [{ name: '陆远航', accountId: 'im01', isRobot: false }],
    }),
  })
  at(now() - 5 * 60 * MINUTE, () => invite(team.teamId, 'im00', ['im02']))
  // The card goes to the manager alone, who has the waiting invitation to decide. Its settings
  // keep it from becoming the conversation's last message and from counting as unread.
  post('im00', talk, {
    ...card('[通知消息]', {
      inviteUserAccount: 'im00',
      inviteUserName: '沈慕白',
      type: '2001',
      inviteType: INVITATION.waits,
      beInvitedUsers: [{ account: 'im02', name: '顾清和' }],
      targetIds: [manager],
    }),
    messageConfig: { lastMessageUpdateEnabled: false, unreadEnabled: false },
  })
  // The existing marks are spread first, because the extension is replaced as a whole and the
  // project's marks would be lost. The seed below finds this conversation by the text `aitInfo`.
  const mark = conversations.get(`im01|2|${team.teamId}`)!
  mark.serverExtension = JSON.stringify({ ...marksIn(mark), aitInfo: '[有人@我]' })
}

/** The team of a project with many orders, which 02 has joined later. */
function stores(): void {
  // The name is read from the seeded projects, so that project has to exist before this runs.
  const marks = { projectNo: 'XM260023', projectName: projects.get('XM260023')!.projectName }
  const team = at(now() - 15 * DAY * MINUTE, () =>
    createTeam('im00', '锦澜便利第三批门店施工', ['im01', 'im12', 'im900002'], {
      queryMsgSet: '0',
      serverExtension: JSON.stringify(marks),
      marks: { projectNo: marks.projectNo },
    }),
  )
  const talk: Talk = { kind: 2, target: team.teamId }
  say('im00', talk, 15 * DAY, samples.群公告!('im00', talk))
  say('im12', talk, 12 * DAY, '石路店和观前店的单子我来跟。')
  // Joining happens after the messages of 15 and 12 days ago, so that there is a history from
  // before 02 came.
  at(now() - 2 * DAY * MINUTE, () => addMembers(team, 'im00', ['im02']))
}

seed('im', ['people', 'workorders'], () => {
  directory()
  crowd()
  talk()
  project()
  earlier()
  lateComer()
  stores()
  at(now() - 20 * DAY * MINUTE, () => createTeam('im00', '华东区安装组', ['im01', 'im02', 'im12']))
  say('im900001', { kind: 1, target: 'im01' }, 2 * DAY, '云栖里的施工证我已经帮你们申请了。')

  // Contacts go one way. 00 has 02 in his list, for example, while no row is added for 02.
  for (const friend of ['im01', 'im02', 'im900001'])
    friends.add({ id: `im00 ${friend}`, account: 'im00', friend, remark: '' })
  for (const [friend, remark] of [
    ['im00', '沈经理'],
    ['im900001', ''],
  ] as const)
    friends.add({ id: `im01 ${friend}`, account: 'im01', friend, remark })
  subsets.add({ id: 'subset1', account: 'im01', groupName: '云栖里项目', people: ['im00', 'im900001'] })

  // Texts of 00 from all chats, in the order of the collection. For ten texts, `at(-2)` is the
  // ninth and `slice(-4, -1)` the seventh to ninth. Adding a text to a function called above can
  // therefore change what is saved.
  const words = messages.filter((one) => one.messageType === msgType.text && one.senderId === 'im00')
  saveFor('im01', { messages: [words.at(-2)!.id] })
  saveFor('im01', {
    favoriteType: '2',
    shareName: '施工要求',
    fromName: '沈慕白',
    messages: words.slice(-4, -1).map(({ id }) => id),
  })
  saveFor('im01', { favoriteType: '3', note: '5 米人字梯找物业服务台借，押身份证。' })

  // Everything is read, except the newest message to 01 and the messages in his team.
  for (const one of conversations.all())
    one.unreadCount = one.account === 'im01' && [`im00`].includes(one.target) ? 1 : 0
  // Has to come after the loop, which would set the count back to 0, and before `tonight`, which
  // gives a second conversation an `aitInfo`.
  conversations.find(
    (one) => one.account === 'im01' && one.serverExtension.includes('aitInfo'),
  )!.unreadCount = 1
  // Stays last: it looks up teams made above, and the reset of the unread counts mustn't touch its
  // new messages.
  tonight()
})
