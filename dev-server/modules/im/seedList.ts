/*
 * Builds the list of conversations of 01 in two stages. `earlier` posts the older chats and
 * creates the teams, and `tonight` adds newer messages and then sets what 01 himself can choose,
 * such as muting, pinning, groups and things kept for later. The second stage finds its teams by
 * the start of their names and some messages by their words, so the texts in the tables serve as
 * keys as well. A scenario and a control add many chats or messages on request.
 */
import type { ConversationMarks, TeamMarks } from '../../../src/api/records/im'
import { msgType } from '../../../src/lib/im/message'
import { at, now } from '../../clock'
import { control } from '../../controls'
import { scenario } from '../../scenarios'
import { who } from '../../who'
import { STAFF } from '../people'
import { change, groupNamed, read, regroup } from './conversations'
import { consult } from './duty'
import { makeGroup, saveForLater } from './groups'
import {
  alter,
  conversations,
  marksIn,
  memberOf,
  messages,
  post,
  teams,
  type Talk,
  type StoredMessage,
} from './model'
import { paper, picture, say, voice, type Content } from './seedParts'
import { processTeam } from './seedPeople'
import { MINUTE } from '../../../src/lib/time'
import { createTeam, dismiss, removeMembers } from './teams'

/** More than forty further conversations of 01, with every look that a row of the list can have. */

const me = 'im01'
/**
 * HOUR and DAY count minutes, the unit of the ages below, and are multiplied by MINUTE where `at`
 * needs a point in time.
 */
const HOUR = 60
const DAY = 24 * HOUR

const person = (account: string): Talk => ({ kind: 1, target: account })
/**
 * The key of a conversation as 01 sees it, such as im01|1|im02 for his chat with 02.
 */
const idOf = ({ kind, target }: Talk) => `${me}|${kind}|${target}`
/**
 * Adds to the marks that are already there. `change` gets the whole extension, so writing the new
 * marks alone would drop a project's number, for example. The conversation has to exist already.
 */
const mark = (talk: Talk, marks: ConversationMarks) => {
  const id = idOf(talk)
  change(me, id, { serverExtension: JSON.stringify({ ...marksIn(conversations.get(id)!), ...marks }) })
}

/** The newest message of each conversation: who has written it, and how many minutes ago. */
const people: [account: string, from: 'me' | 'other', minutes: number, content: Content][] = [
  ['im02', 'other', 2 * DAY, '下周二区域例会，把月度小结带上。'],
  ['im03', 'me', 26 * HOUR, '驻场那边的门禁卡我放前台了。'],
  ['im05', 'other', 3 * DAY, '五金我这边有多的，要的话来拿 [ThumbsUp]'],
  ['im06', 'other', 12 * DAY, '请问接单要先考哪个证？'],
  ['im07', 'other', 16 * DAY, '合作方案我再核对一遍，谢谢您的耐心！'],
  ['im08', 'me', 23 * DAY, '好的，设备到货后我联系您。'],
  ['im09', 'other', 5 * HOUR, '师傅，明天几点在哪里集合？'],
  ['im10', 'other', 41 * DAY, '画面清楚多了，感谢 [Rose]'],
  ['im12', 'me', 4 * DAY, '登高证复审的链接 https://example.com/cert 你看一下'],
  ['im16', 'other', 68 * DAY, '我通过审核了！[Party]'],
  ['im900003', 'other', 6 * DAY, '离场照片第 3 张有点糊，麻烦补拍一张。'],
  ['im900006', 'other', 9 * DAY, '红灯常亮表示未联网，请先检查网线。'],
  ['im900007', 'other', 400 * DAY, '交接单我已经签好了，以后找秦工。'],
  ['im900011', 'other', 7 * DAY, '华东区备件价格表更新了，以群文件为准。'],
  ['im900013', 'other', 19 * DAY, '“高处作业”课程本周五截止，请尽快完成。'],
  ['im900015', 'other', 33 * DAY, '补充协议已经寄出，收到后请签字寄回。'],
]

/**
 * `minutes` is the age of the last message, not of the team. `marks` is passed to `createTeam` as
 * an object, while `team` becomes the JSON text of the extension.
 */
interface SeededTeam {
  name: string
  minutes: number
  from: string
  last: Content
  marks?: ConversationMarks
  team?: TeamMarks
  members?: string[]
}
/**
 * Returns both fields under the names that SeededTeam uses, so a row takes them over by spreading.
 * The inner mark is the text '1' or '0', not a boolean.
 */
const inProject = (projectNo: string, projectName: string, inner = false) => ({
  marks: { projectNo },
  team: { projectNo, projectName, innerProjectMark: inner ? '1' : '0' },
})
const plaza = inProject('XM260018', '云栖里商业广场安防改造一期')

/**
 * Names are looked up by their beginning in `tonight`, and a word of one last message is searched
 * there, too. Changing them here means changing them there.
 */
const groups: SeededTeam[] = [
  {
    name: '云栖里一期强弱电交叉施工协调',
    minutes: 8 * HOUR,
    from: 'im900002',
    last: '桥架今天封板，线要先穿好。',
    ...plaza,
  },
  {
    name: '云栖里夜间施工报备',
    minutes: 4 * DAY,
    from: 'im01',
    last: '今晚 22:00 至 24:00，3 人，已报物业。',
    ...plaza,
  },
  {
    name: '鹿城体育中心项目组',
    minutes: 5 * DAY,
    from: 'im900002',
    last: '泳池区湿度大，接头全部用防水盒。',
    ...inProject('XM260031', '昆山鹿城体育中心场馆安防升级', true),
  },
  {
    name: '鹿城体育中心场馆对接',
    minutes: 10 * DAY,
    from: 'im900011',
    last: '场馆周三包场，改到周四进场。',
    ...inProject('XM260031', '昆山鹿城体育中心场馆安防升级'),
  },
  {
    name: '报价审批 BJ2701010008',
    minutes: 30 * HOUR,
    from: 'im900002',
    last: '报价已提交到二级审批。',
    marks: { processNo: 'BJ2701010008', projectNo: 'XM260018' },
    ...processTeam,
  },
  {
    name: '云栖里商业管理售后服务',
    minutes: 2 * DAY + 90,
    from: 'im900011',
    last: '客户反馈 3 号出入口夜间画面偏暗。',
    marks: { customerUserId: 'KH0001', teamTypeCode: '2' },
  },
  {
    name: '城西片区值班',
    minutes: 11 * HOUR,
    from: 'im00',
    last: '今晚小顾值班，有事先打电话。',
    marks: { teamTypeCode: '1' },
  },
  {
    name: '锦澜便利门店联络',
    minutes: 8 * DAY,
    from: 'im00',
    last: '月底盘点，25 号以后不安排进店。',
    marks: { teamTypeCode: '2' },
  },
  {
    name: '长三角区域分布式光伏电站与商业综合体安防联合运维技术交流及备件共享群',
    minutes: 14 * DAY,
    from: 'im05',
    last: '逆变器 E031 一般是绝缘阻抗低，先测直流侧。',
  },
  { name: '工具互借', minutes: 21 * DAY, from: 'im12', last: '冲击钻在我车上，谁用说一声。' },
  { name: '登高作业安全员', minutes: 29 * DAY, from: 'im900013', last: '安全带每次使用前检查卡扣。' },
]

/** Conversations that he has read. */
export function earlier(): void {
  // The target is the person written to: the other one if 01 writes, and 01 himself if the other
  // one does.
  for (const [account, from, minutes, content] of people)
    if (from === 'me') say(me, person(account), minutes, content)
    else say(account, person(me), minutes, content)
  say('im900012', person(me), 17 * DAY, voice(4, '备件到了，下午来取。'))
  say('im900014', person(me), 11 * DAY, paper('备件申领流程', ['提交申请', '仓库确认', '到货签收']))
  // Writer and target are the same here, which gives 01 a conversation with himself.
  say(me, person(me), 6 * DAY, '仓库门禁 6 月起改刷工牌')
  say(me, person(me), 5 * DAY, picture('接线图', 'cabinet', '东区弱电井接线'))

  // Two cases of a revoked message: this one stands alone in its chat, whereas the one to im900004
  // comes after a message that remains. The sender revokes it himself in both.
  const taken = say('im900002', person(me), 20 * HOUR, '施工证照片发错了')
  alter(taken, 'im900002', { serverExtension: '{"isRevoke":true}' })
  say('im900004', person(me), 9 * DAY, '视频质检约在明天下午三点。')
  const mine = say(me, person('im900004'), 9 * DAY - 5, '好，我在现场。')
  alter(mine, me, { serverExtension: '{"isRevoke":true}' })

  for (const {
    name,
    minutes,
    from,
    last,
    marks,
    team,
    members = ['im00', 'im02', 'im12', 'im900002'],
  } of groups) {
    // The team is three days older than its last message: for 8 hours that is 480 + 4320 = 4800
    // minutes ago. When 01 wrote the last message, 00 creates the team instead, so 01 is a plain
    // member in all of them. Creating it with the writer otherwise lets people outside the usual
    // member list write there.
    const { teamId } = at(now() - (minutes + 3 * DAY) * MINUTE, () =>
      createTeam(from === me ? 'im00' : from, name, [me, ...members], {
        marks,
        serverExtension: team ? JSON.stringify(team) : '',
      }),
    )
    say(from, { kind: 2, target: teamId }, minutes, last)
  }
  // A consult opens a team of its own, and its id is known only from the result. Question and
  // answer follow 3 and 9 minutes later.
  const started = at(now() - 13 * DAY * MINUTE, () => consult(me, who(STAFF.dutyDesk.id)!))
  const desk: Talk = { kind: 2, target: started.teamId }
  say(me, desk, 13 * DAY - 3, '录像机重启后时间不对，怎么校时？')
  say(
    STAFF.dutyDesk.imAccount!,
    desk,
    13 * DAY - 9,
    '请在“系统-时间”里打开自动校时，服务器填 ntp.example.com。',
  )
}

/** The team whose name starts with this text. */
const teamOf = (name: string): Talk => ({
  kind: 2,
  target: teams.find((one) => one.name.startsWith(name))!.teamId,
})

/** Newer messages, and the user's settings for his conversations. */
export function tonight(): void {
  const all = at(now() - 10 * HOUR * MINUTE, () =>
    createTeam('im900011', '苏州安装工程师', [me, 'im02', 'im05', 'im09', 'im12', 'im900013'], {}),
  )
  const crowd: Talk = { kind: 2, target: all.teamId }
  // Four writers take turns, 4 minutes apart. The first message is 540 minutes old and the twelfth
  // 540 - 44 = 496, all after the team was made 600 minutes ago.
  for (let index = 0; index < 12; index++)
    say(
      ['im02', 'im05', 'im09', 'im12'][index % 4]!,
      crowd,
      9 * HOUR - index * 4,
      `${index + 1} 组已签收新版交底`,
    )
  // For a mention of everybody, the account is the same word as the name, not a member's account.
  say('im900011', crowd, 95, {
    messageType: msgType.text,
    text: '@所有人 明天高温橙色预警，12:00 至 15:00 停止室外登高。',
    serverExtension: JSON.stringify({ AitPersonnel: [{ name: '所有人', accountId: '所有人' }] }),
  })
  // The mark belongs to the conversation of 01 and is set separately from the message that
  // mentions him.
  mark(crowd, { aitInfo: '[@所有人]' })

  for (const [minutes, text] of [
    [70, '例会改到周三了'],
    [69, '地点不变'],
    [66, '记得带月度小结'],
  ] as const)
    say('im02', person(me), minutes, text)
  // Muted after the new messages have arrived, so the row has both unread messages and the mute
  // setting.
  change(me, idOf(person('im02')), { mute: true })
  change(me, idOf(teamOf('工具互借')), { mute: true })
  say('im09', person(me), 15, '我在东门这边，没看到货梯')
  // Marks a chat as unread by hand, without a new message in it.
  mark(person('im900003'), { unread: true })

  // One team is dismissed and the other goes on without 01, so the list has both kinds of lost
  // chat. Each needs its message before that step: one day against 22 hours here, 39 days against
  // 3 below.
  const repair = at(now() - 2 * DAY * MINUTE, () => createTeam('im00', '木渎店抢修', [me, 'im12']))
  say('im12', { kind: 2, target: repair.teamId }, DAY, '已恢复，可以收队了。')
  at(now() - 22 * HOUR * MINUTE, () => dismiss(repair, 'im00'))
  const spare = at(now() - 40 * DAY * MINUTE, () => createTeam('im900014', '城东片区备件', [me, 'im05']))
  say('im05', { kind: 2, target: spare.teamId }, 39 * DAY, '硬盘到货 12 块。')
  at(now() - 3 * DAY * MINUTE, () => removeMembers(spare, 'im900014', [me]))

  // These messages came after the general reset of the unread counts, so the two chats are marked
  // as read here.
  read(
    me,
    [repair, spare].map(({ teamId }) => idOf({ kind: 2, target: teamId })),
  )

  for (const talk of [teamOf('云栖里商业广场'), person('im900001')])
    change(me, idOf(talk), { stickTop: true })

  const engineer = who(me)!
  // `teamOf` takes the first team whose name fits. More than one seeded team starts with 云栖里一期, so
  // the order in which they are created decides which one lands in this group.
  makeGroup(
    engineer,
    '云栖里',
    [teamOf('云栖里一期'), teamOf('云栖里商业管理'), person('im900001')].map(idOf),
  )
  // Left without conversations, to have an empty group as well.
  makeGroup(engineer, '备件')

  const later = [person('im12'), teamOf('云栖里商业管理')].map(idOf)
  // Two separate steps: the chats are put into the group for later, and then each is saved without
  // naming a message. Below, single messages are saved.
  regroup(me, groupNamed(me, 'dealWithLater').groupId, later, true)
  for (const id of later) saveForLater(me, id)
  // Takes the first stored message that contains the words. Some of these texts come from other
  // seeds, and if none contained the words, `aside` would fail on a missing message.
  for (const words of ['5 米的找物业借', '点位表', '泳池区'])
    aside(messages.find(({ text }) => text.includes(words))!)
}

/** For testing long lists of conversations. */
scenario('many-chats', () => {
  // Team 1 is 61 days old with a message from 51 days ago, team 80 is 140 days old with one from
  // 130. Higher numbers therefore stand for older chats.
  for (let number = 1; number <= 80; number++) {
    const { teamId } = at(now() - (number + 60) * DAY * MINUTE, () =>
      createTeam('im00', `第 ${number} 班组施工协调`, [me, 'im12']),
    )
    say('im12', { kind: 2, target: teamId }, (number + 50) * DAY, `第 ${number} 班组已进场 [Ok]`)
  }
})

/** Sends many messages to a user, in several teams in turn. */
control('night', ({ to, chats, messages: count }: { to: string; chats: number; messages: number }) => {
  // Takes the last teams that the user belongs to. There must be at least `chats` of them, because
  // the index below runs from 0 to `chats` - 1.
  const places = teams.filter((one) => !one.dismissed && !!memberOf(one, to)).slice(-chats)
  for (let number = 1; number <= count; number++) {
    // With three chats the order is 1, 2, 0, 1 and so on, so neighbouring messages go to different
    // teams.
    const { teamId, members } = places[number % chats]!
    // The first member other than the receiver writes, so a team needs a second member.
    const writer = members.find(({ accountId }) => accountId !== to)!
    const text = `第 ${number} 条，夜里写的`
    // Posted without an age, unlike the seeded messages, so it counts as written now.
    post(writer.accountId, { kind: 2, target: teamId }, { messageType: msgType.text, text })
  }
})

function aside(message: StoredMessage): void {
  // For a chat between two people the sender is taken as the other side. That holds for messages
  // written to 01; one of his own would lead to his chat with himself.
  const talk: Talk = message.kind === 2 ? { kind: 2, target: message.receiverId } : person(message.senderId)
  saveForLater(me, idOf(talk), message.id)
}
