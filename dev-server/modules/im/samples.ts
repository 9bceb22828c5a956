/*
 * Builds ready-made chat messages for the development server, one function per kind of card in
 * `samples`, from the sender's account and the chat. Some of these functions also change the
 * server's data: they open a meeting, invite somebody, store a note or make files, so that the
 * card refers to something that can be opened. `card` and `server` wrap the fields, while
 * `orderOf` and `running` find the order or meeting that a card shows. The functions for meetings
 * and calls take a room through `openRoom`, `answer` and `leave` in that order, and copy its state
 * into the card last.
 */
import { INVITATION, type Card, type Cards } from '../../../src/api/records/card'
import { callState, callType, meetingState, meetType } from '../../../src/lib/calls'
import { getMsgContentTipByType, isRecalled, msgType } from '../../../src/lib/im/message'
import { date } from '../../../src/lib/date'
import { DAY } from '../../../src/lib/time'
import { now } from '../../clock'
import { newCode } from '../../store'
import { who } from '../../who'
import { downloadAddress, madeFile } from '../files'
import { findServiceOrders } from '../orders/find'
import { orders, type Order } from '../orders/model'
import { STAFF } from '../people'
import { briefing } from '../sop/samples'
import { invitation } from './calls'
import { messagesFor, teams, userOf, type Talk, type Posted, type StoredMessage } from './model'
import { chatOrder } from './orders'
import { profileOf } from './profiles'
import { answer, invite, leave, openRoom, rooms, type Room } from './rooms'
import { saveFor } from './saved'
import { card } from './seedParts'

/** A forwarded record of several messages. */
export const recordOf = (from: string, talk: Talk, said: StoredMessage[]): Posted =>
  card('【卡片】聊天记录', {
    type: '1001',
    conversationId: `${from}|${talk.kind}|${talk.target}`,
    messageName: [...new Set(said.map(nameOf))].slice(0, 2).join('和'),
    messageList: said.map((one) => ({
      messageId: one.id,
      messageType: one.messageType,
      name: nameOf(one),
      messageContent: one.attachment?.name ?? getMsgContentTipByType(one),
    })),
  })

/** A sample card of each kind, by the names on the page `/dev`. The records in the cards exist on the server. */
export const samples: Record<string, (from: string, talk: Talk) => Posted> = {
  // The card repeats a few fields of the order under its own names: `taskType` becomes
  // `orderType`, and `demandNetworkName` becomes `networkName`. It is a copy, so later changes to
  // the order don't reach a card that was already built.
  订单: (from, talk) => {
    const { orderCode, taskType, taskTypeName, demandNetworkName, ...more } = chatOrder(orderOf(from, talk))
    const { projectName, orderStatusName, chainParkFlag } = more
    return card(`【卡片】${orderCode}`, {
      type: '1006',
      orderCode,
      orderType: taskType,
      orderTypeName: taskTypeName,
      projectName,
      networkName: demandNetworkName,
      orderStatusName,
      chainParkFlag,
    })
  },
  会议: () => meetingCard(running()),
  // In a chat of two the other person is invited, in a group the sender himself, as no single
  // recipient exists there. `invite` changes the real room: somebody who is neither inside nor
  // being called is now rung, and counts as not answering after 65 seconds.
  会议邀请: (from, talk) => {
    const [room, user] = [running(), userOf(from)!]
    const other = userOf(talk.kind === 1 ? talk.target : from)!
    invite(room, [other])
    return {
      ...card(`${user.name}邀请你参加会议`, invitation(room, user, other)),
      messageConfig: { lastMessageUpdateEnabled: false, unreadEnabled: false },
    }
  },
  // Takes the last four messages that `speaks` accepts, or fewer in a short chat. Its title names
  // the first two different senders, so messages by A, B, A and C give "A和B".
  聊天记录: (from, talk) => recordOf(from, talk, messagesFor(from, talk).filter(speaks).slice(-4)),
  // Needs at least one message in the chat that `speaks` accepts, because `answering` reads its
  // id.
  引用: (from, talk) => answering('收到', messagesFor(from, talk).findLast(speaks)!),
  // `NOTICE` and other constants used here are declared further down. That works because each
  // entry is a function, which reads them when it is called and not while the module loads.
  群公告: () => card('[群公告]', { type: '1003', notice: NOTICE }),
  入群邀请: (from) => {
    const { name } = userOf(from)!
    const invited = { account: 'im02', name: userOf('im02')!.name }
    return card('[通知消息]', {
      type: '2001',
      inviteType: INVITATION.added,
      inviteUserAccount: from,
      inviteUserName: name,
      beInvitedUsers: [invited],
    })
  },

  // This notice and the next two differ in `pageType`: 1 has just plain text, 2 adds formatted
  // text in `richContent`, and 3 gives the addresses of a page.
  文字通知: () => ({
    ...server('1100', {
      title: '高温停工提醒',
      pageType: 1,
      content: '明天 12:00 至 15:00 停止室外登高作业，已预约的上门请改到上午或傍晚，并提前告知客户。',
    }),
  }),
  // Two separate pictures are made. The icon is passed as a file code, but the picture within the
  // HTML needs a complete download address.
  图文通知: () =>
    server('1100', {
      title: '防水接头更换说明',
      content: '新批次接头的锁紧方向有变化，安装前请先看图。',
      pageType: 2,
      backgroundIcon: drawing('接头'),
      richContent: `<p>锁紧时听到<strong>两声</strong>再松手。</p><p><img src="${downloadAddress(drawing('接头安装'))}" alt="接头安装"></p><table><tr><th>批次</th><th>锁紧方向</th></tr><tr><td>2026-11 以前</td><td>顺时针</td></tr><tr><td>2026-12 起</td><td>逆时针</td></tr></table>`,
    }),
  页面通知: () =>
    server('1100', {
      title: '有新的公告',
      content: '春节期间备件发货安排',
      pageType: 3,
      eappUrl: '/pages/page/notice/lists',
      appUrl: '/pages/page/notice/lists',
      backgroundImage: madeFile('底图.png', { svg: GROUND }).attachCode,
    }),
  证书即将过期: () =>
    server('1100', {
      title: '证书即将过期提醒',
      content: '您的低压电工证将于 30 天后过期，请及时复审并上传新证书。',
    }),
  // The extension names the engineer whose certificate is meant, as a JSON string. That is the
  // recipient in a chat of two; a group has no single recipient, so the account stays blank.
  证书过期: (_, talk) => ({
    ...server('1100', { title: '证书过期提醒', content: '您的登高证已过期，暂时不能接登高订单。' }),
    serverExtension: JSON.stringify({
      engineerAccount: talk.kind === 1 ? userOf(talk.target)!.userAccount : '',
    }),
  }),
  订单提醒: (from, talk) =>
    server('1120', {
      title: '工单即将超期',
      content: '请在今天 18:00 前完成并提交日志。',
      pageParams: JSON.stringify({ taskNo: orderOf(from, talk).orderCode }),
    }),
  // The note has to be stored first, since the card carries its id in `requestBody`, with which
  // the reader's app requests the content. The note belongs to the sender, and each call adds
  // another one to his favourites.
  笔记: (from) => {
    const { id } = saveFor(from, { favoriteType: '3', note: NOTE, files: noteFiles() })
    return card('【卡片】笔记本', {
      type: '1140',
      subType: '1140',
      isDetailBtn: '1',
      title: '笔记本',
      content: NOTE,
      pageType: 2,
      appRequestUrl: '/mobile-im/favorite/note/query',
      requestBody: JSON.stringify({ id }),
    })
  },
  多按钮: () =>
    server('1200', {
      title: '到货通知',
      content: '8 台枪式摄像机已送达物业服务台。',
      richContent: '<p>开箱前请核对外箱编号，破损的先拍照再签收。</p>',
      btnList: [
        { btnName: '查看工单', jumpType: '1', eappUrl: '/pages/page/suborder/list/index' },
        { btnName: '联系经理', jumpType: '4', jumpAccount: STAFF.projectManager.imAccount, conType: '1' },
        { btnName: '签收要求', jumpType: '6' },
      ].map((button) => ({ ...button, eappDisplayState: '1', appDisplayState: '1' })),
    }),
  富文本: () => card('【卡片】摄像机离线排查', { type: '3001', title: '摄像机离线排查', content: guide() }),
  服务评价: () =>
    card('【卡片】服务评价', {
      type: '1150',
      title: '服务评价',
      content: '本次咨询已结束，您对值班台的服务满意吗？',
      pageParams: JSON.stringify({ primitiveConsultNo: `ZX${newCode()}` }),
    }),
  // The date is counted back from the server's clock, so the article is 20 days old whenever the
  // card is made.
  知识: () =>
    card('【卡片】枪式摄像机夜视发白的三种原因', {
      type: '1101',
      showVersion: '2',
      title: '枪式摄像机夜视发白的三种原因',
      content: '镜头起雾、补光过强、防水罩反光',
      acticleAuthor: '岑溪',
      createTime: date(now() - 20 * DAY, 'yyyy-MM-dd'),
      prodIcon: downloadAddress(drawing('夜视')),
      eappUrl: '/pages/page/knowledge/articleDetailOfFile',
      pageParams: JSON.stringify({ informationNo: 'ZS260001', recType: '0', firstCategoryId: '1' }),
    }),
  课程: () =>
    card('【卡片】高处作业基础', {
      type: '1101',
      title: '高处作业基础',
      content: '学完可参加线上考试，通过后自动更新证书',
      eappUrl: '/pages/page/ecologicalCommunity/courseDetail',
      pageParams: JSON.stringify({
        recType: '3',
        courseReleaseId: 'KC1003',
        courseIdList: ['KC10031'],
        isPac: 0,
      }),
    }),
  // `jumpList` is a JSON string, not an array. The text speaks of six projects, so it must change
  // together with the list.
  招标: () =>
    card('【卡片】有新的招标项目', {
      type: '1130',
      title: '有新的招标项目',
      content: '华东区六个项目正在征集服务商',
      jumpList: JSON.stringify(
        [
          '昆山鹿城体育中心二期',
          '震泽古镇停车场',
          '锦澜便利第四批门店',
          '太湖新城地下综合管廊视频监控',
          '平江路民宿',
          '阳澄湖服务区光伏车棚',
        ].map((title) => ({ title })),
      ),
    }),
  流程: () =>
    card('【卡片】报价审批', {
      type: '1170',
      processType: 2,
      processNo: 'BJ2701010008',
      stateName: '待审批',
      projectName: '云栖里商业广场安防改造一期',
      createUserNotes: '罗青禾',
    }),

  // These cards have an old format, or only report that a message was withdrawn.
  旧版撤回: () => card('[撤回]', { type: '1000' } as unknown as Card),
  直播预告: () => card('【卡片】直播预告', { type: '1160', pageParams: '{}' }),
}

const NOTICE = `进场请走东侧货运通道，晚上十点以后不得使用冲击钻。
一、每天 9:00 前在物业服务台登记，领取施工证。
二、登高作业两人在场，佩戴安全帽、安全绳和反光背心。
三、动火作业提前一天申请，现场备两只灭火器。
四、吊顶封板前，每根管都要拍照。
五、设备到货当天清点，差错当天报。
六、材料堆放在 B2 指定区域，不占消防通道。
七、收工前断电、清场、拍照。
八、客户临时提出的改动，先报项目经理。
九、每天 18:00 前提交日志。
十、遇到围观或投诉，请联系物业值班经理。`

/**
 * Both circles are cut off by the picture's edge: the larger one reaches from its centre at 500 to
 * 610, beyond the width of 560, and upwards to -70.
 */
const GROUND = `<svg xmlns="http://www.w3.org/2000/svg" width="560" height="240"><rect width="560" height="240" fill="#fff6e8"/><g fill="none" stroke="#ffd591" stroke-width="6"><circle cx="500" cy="40" r="70"/><circle cx="500" cy="40" r="110"/></g></svg>`

/**
 * Used for the stored note as well as for the text on its card, so that both agree.
 */
const NOTE = '5 米人字梯找物业服务台借，押身份证；货梯九点半以后才能用。'

/**
 * Leaves out withdrawn messages, notifications and cards, so that records and replies refer to
 * what a person wrote or sent.
 */
const speaks = (one: StoredMessage) =>
  !isRecalled(one) && one.messageType !== msgType.notification && one.messageType !== msgType.custom
const nameOf = ({ senderId }: StoredMessage) => profileOf(senderId)?.name ?? ''

/** A text that replies to a message. */
export const answering = (text: string, to: StoredMessage): Posted =>
  card(text, {
    type: '1002',
    quoteMessageId: to.id,
    quoteMeesageText: to.text,
    quoteMeesageType: to.messageType,
    quoteAccountId: to.senderId,
    quoteName: nameOf(to),
    quetoIsSelf: false,
    quoteAttach: to.attachment ?? {},
  })

/** The newest order that the reader may open; if possible, one of the sender's own. */
function orderOf(from: string, { kind, target }: Talk): Order {
  // An unknown group has no readers, which leads to the last fallback below.
  const readers = kind === 1 ? [target] : (teams.get(target)?.members ?? []).map(({ accountId }) => accountId)
  const ordersOf = (account: string) => {
    const user = userOf(account)
    // Accounts without a password count as having no orders.
    return user?.password ? findServiceOrders(user, undefined) : []
  }
  const own = new Set(ordersOf(from))
  const found = readers.filter((one) => one !== from).flatMap(ordersOf)
  // Orders are compared as objects, so this relies on `findServiceOrders` returning the same
  // object for the same order each time. If the sender has A and B and the readers have C and B, B
  // is chosen; if the readers have just C and D, it is C. Without any order among the readers, the
  // last one of all is taken, so at least one must exist.
  return found.find((one) => own.has(one)) ?? found[0] ?? orders.all().at(-1)!
}

type Universal = Omit<Cards['universalCardMultiBtnMsg'], 'type'>
/**
 * `more` is spread last, so a card can replace the defaults before it, but not the type, which
 * `Universal` excludes.
 */
const server = (type: '1100' | '1120' | '1200', more: Universal): Posted =>
  card(`【卡片】${more.title}`, { type, isDetailBtn: 1, uatIcon: '', prodIcon: '', ...more })

/** Pictures and documents that every reader may open. */
const drawing = (title: string) =>
  madeFile(`${title}.jpg`, { picture: { scene: 'cabinet', hue: 205, title, taken: true } }).attachCode
const noteFiles = () =>
  ['借用登记表.pdf', '物业联系人.pdf'].map((attachName) => {
    const text = ['物业服务台：B1 东侧', '值班时间：8:00 至 20:00']
    // The heading is the name without its last four characters, so "物业联系人.pdf" becomes "物业联系人".
    // Names in this list therefore need an ending of three letters.
    const { attachCode } = madeFile(attachName, { pdf: [{ title: attachName.slice(0, -4), text }] })
    return { attachName, downloadUrl: downloadAddress(attachCode) }
  })

/**
 * A function and not a constant, since the files behind its addresses are made during the call.
 * The text mixes Markdown with HTML.
 */
const guide = () => `1. 先看**供电**：指示灯常亮为正常
2. 再看网线水晶头，重新压接
3. 仍不在线时，在交换机上查看端口状态

> 更换设备前请先拍照留存。

<img src="${downloadAddress(drawing('指示灯位置'))}" alt="指示灯位置">

完整步骤见 <a data-type="file" data-name="离线排查手册.pdf" href="${noteFiles()[0]!.downloadUrl}">离线排查手册</a>，固件在 https://example.com/firmware 下载。

<video src="${downloadAddress(briefing().attachCode)}"></video>`

// ---- Cards of existing meetings and calls ----

const meetingCard = ({ roomNo, title, createTime, meetingType, state, callType: kind }: Room): Posted =>
  card(`【卡片】${title}`, {
    type: '1005',
    roomNo,
    title,
    createTime,
    meetingType,
    meetingState: state,
    callType: kind,
  })

/** A meeting that is always open, in which the trainer answers questions. */
export function running(): Room {
  const title = '登高作业线上答疑'
  // The title serves as the key. Once everybody has left, the room's state is no longer `joined`,
  // so the next call opens a new room with another number.
  const known = rooms.find((room) => room.title === title && room.state === meetingState.joined)
  return known ?? meeting(title, 'im900013')
}

/**
 * `openRoom` only lists the host as waiting; `answer` then lets him in, which sets the room to
 * `joined`. Without that step the room would end after 65 seconds. No phone is registered for the
 * host, so `checkConnections` would remove him if his account had a password.
 */
export function meeting(title: string, host: string): Room {
  const user = who(host)!
  const room = openRoom(user, { meetingType: meetType.meeting, callType: callType.video, title }, [])
  answer(room, user)
  return room
}

export function endedMeeting(): Posted {
  const room = meeting('云栖里开工协调会', 'im00')
  // The host is the only one inside, so his leaving ends the meeting. The card is built afterwards
  // because it copies the state.
  leave(room, room.owner, callState.hangup)
  return meetingCard(room)
}

/** A video call of two people that has ended. */
export function endedCall(from: string, to: string): Posted {
  const [caller, other] = [who(from)!, who(to)!]
  const call = { meetingType: meetType.call, callType: callType.video, title: '' }
  const room = openRoom(caller, call, [other])
  for (const one of [caller, other]) answer(room, one)
  // When the caller hangs up, one person is left and nobody is being rung, so `settle` already
  // ends the call. The second `leave` then finds it over and changes nothing.
  for (const one of [caller, other]) leave(room, one.id, callState.hangup)
  // Must come after the loop, because `settle` sets the end to the current time. Adding 240,000 ms
  // makes the call about four minutes long instead of a mere instant.
  room.endTime = now() + 4 * 60_000
  // Replaces the text that `meetingCard` makes from the title with one that names a video call.
  return { ...meetingCard(room), text: '【卡片】[视频通话]' }
}
