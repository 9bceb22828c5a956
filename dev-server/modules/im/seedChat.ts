import { msgType } from '../../../src/lib/im/message'
import { newId } from '../../store'
import { scenario } from '../../scenarios'
import { at, now } from '../../clock'
import { STAFF } from '../people'
import { groupNamed, regroup } from './conversations'
import { saveForLater } from './groups'
import { messages, nextSeq, teams, type Talk } from './model'
import { film, paper, picture, say, type Content } from './seedParts'
import { MINUTE } from '../../../src/lib/time'
import { addMembers, createTeam } from './teams'

const HOUR = 60
const DAY = 24 * HOUR

/** The team of a project with a robot as a member. 02 has joined late and can't see the earlier messages. */
export function lateComer(): void {
  const marks = { projectNo: 'XM260018', projectName: '云栖里商业广场安防改造一期' }
  const robot = STAFF.robot.imAccount!
  const team = at(now() - 6 * DAY * MINUTE, () =>
    createTeam('im00', '云栖里一期隐蔽工程验收', ['im01', 'im900002', robot], {
      queryMsgSet: '0',
      serverExtension: JSON.stringify(marks),
      marks: { projectNo: marks.projectNo },
    }),
  )
  const talk: Talk = { kind: 2, target: team.teamId }
  say('im00', talk, 5 * DAY, '封板前每根管都要拍照，照片发这里。')
  say('im01', talk, 5 * DAY - 40, picture('穿线管', 'cabinet', 'A 区吊顶 3 号管'))
  say('im900002', talk, 4 * DAY, paper('隐蔽工程验收单', ['管线走向', '接地电阻', '影像资料']))
  say(robot, talk, 3 * DAY, '本群可以直接问我：@晓问 加上问题。')
  at(now() - DAY * MINUTE, () => addMembers(team, 'im00', ['im02']))
  say('im00', talk, DAY - 5, '小顾明天起跟进二层，大家多带带他。')
  say('im02', talk, DAY - 9, '大家好，请多关照 [Shake]')
}

const LINES = [
  '到了。',
  '收到',
  '三层弱电井的门打不开，物业说钥匙在 B2 值班室，我先去拿。',
  '好的 [Ok]',
  '照片发你了',
]

/** Adds a message to a team's chat without any notices. */
function old(senderId: string, { target }: Talk, minutes: number, content: Content): void {
  messages.add({
    id: newId(),
    messageClientId: newId(),
    room: `2|${target}`,
    kind: 2,
    senderId,
    receiverId: target,
    serverExtension: '',
    text: '',
    ...(typeof content === 'string' ? { messageType: msgType.text, text: content } : content),
    createTime: now() - minutes * MINUTE,
    seq: nextSeq(),
  })
}

/** For testing a long chat: 5,000 messages within a year. 01 has saved one of them for later. */
scenario('long-chat', () => {
  const writers = ['im00', 'im01', 'im02']
  const team = teams.find(({ name }) => name === '西区维保')!
  const talk: Talk = { kind: 2, target: team.teamId }
  for (let left = 5000; left > 0; left--) {
    const text = left === 2000 ? '春季验收资料在档案柜第二层。' : `${LINES[left % 5]}（${left}）`
    const shown = left % 60 === 0 ? picture(`现场${left}`, 'store', `现场 ${left}`) : text
    const content = left % 400 === 7 ? film() : shown
    // Stored without `post`, which would take minutes for so many messages.
    if (left > 1) old(writers[left % 3]!, talk, 20 + left * 97, content)
    else say(writers[left % 3]!, talk, 20 + left * 97, content)
  }
  const conversation = `im01|2|${team.teamId}`
  regroup('im01', groupNamed('im01', 'dealWithLater').groupId, [conversation], true)
  saveForLater('im01', conversation, messages.find(({ text }) => text.startsWith('春季验收'))!.id)
})
