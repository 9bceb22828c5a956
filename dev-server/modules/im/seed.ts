import { msgType } from '../../../src/lib/im/message'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { conversations, post } from './model'

const MINUTE = 60_000

/** 00 and 01 know each other: what they last wrote, the oldest first, so many minutes ago. */
const TALK: [from: string, minutes: number, text: string][] = [
  ['im00', 1540, '明天云栖里的活儿你带谁去？'],
  ['im01', 1532, '大勇跟我去，他有登高证。'],
  ['im00', 1530, '好，安全绳和反光背心记得带，物业查得严。'],
  ['im01', 1528, '都在车上。'],
  ['im00', 190, '东门物业说货梯九点半以后才能用，别去太早。'],
  ['im01', 185, '收到，我九点十五到，先登记施工证。'],
  ['im00', 40, '点位表我发你邮箱了，一层 8 个点，先做出入口的两个。'],
]

seed('im', ['people'], () => {
  for (const [from, minutes, text] of TALK)
    at(now() - minutes * MINUTE, () =>
      post(from, { kind: 1, target: from === 'im00' ? 'im01' : 'im00' }, { messageType: msgType.text, text }),
    )
  // All of it has been read but the last.
  for (const one of conversations.all()) one.unreadCount = one.account === 'im01' ? 1 : 0
})
