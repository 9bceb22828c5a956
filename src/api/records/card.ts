import type { Mention } from '@/lib/im/message'
import type { Attachment } from './im'

/** The states of an invitation into a team, as its card shows them. */
export const INVITATION = { waits: 1, approved: 2, refused: 3, added: 4 } as const
export type InvitationKind = (typeof INVITATION)[keyof typeof INVITATION]

/**
 * The content of custom messages in `attachment.raw`, by its `type` (`cusMsgType`), with the field names of the
 * protocol. Cards that the server creates contain texts only, also JSON texts, and any field may be missing.
 */
export interface Cards {
  /** Messages forwarded as one. */
  forwardMsg: {
    type: '1001'
    conversationId: string
    messageList: { messageId: string; messageType: number; name: string; messageContent: string }[]
    messageName: string
  }
  /** A reply, with what it answers. */
  quoteMsg: {
    type: '1002'
    quoteMessageId: string
    quoteMeesageText: string
    quoteMeesageType: number
    quoteAccountId: string
    quoteName: string
    quetoIsSelf: boolean
    quoteAttach: Attachment
  }
  noticeMsg: { type: '1003'; notice: string }
  /** An invitation to a call or meeting; never shown in a chat. */
  initiateCallMsg: {
    type: '1004'
    callUserToken: string
    callUserName: string
    calledUserToken: string
    calledUserName: string
    roomNo: string
    /** 1 voice, 2 video, 3 meeting. */
    callType: 1 | 2 | 3
    /** Absent from invitations to meetings. */
    callId?: string
  }
  /** The record of a meeting or call. */
  meetingMsg: {
    type: '1005'
    roomNo: string
    title: string
    createTime: number
    /** 1 meeting, 2 call, 3 quality test. */
    meetingType: 1 | 2 | 3 | string
    /** Of a meeting, a `meetingState`; of the others, a `callState`. */
    meetingState: number | string
    callType?: number | string
    taskNo?: string
  }
  orderInfoMsg: {
    type: '1006'
    orderCode: string
    orderType: string
    orderTypeName: string
    projectName: string
    networkName: string
    orderStatusName: string
    chainParkFlag: string
  }
  universalCardMsg: UniversalCard & { type: '1100' }
  universalCardShareKnowledgeMsg: UniversalCard & {
    type: '1101'
    showVersion?: string
    acticleAuthor?: string
    createTime?: string | number
  }
  /** `pageParams` names the order as `taskNo`. */
  universalCardWithOrderMsg: UniversalCard & { type: '1120' }
  /** `jumpList` is the JSON text of a list of records with `title`. */
  bidCardMsg: { type: '1130'; title?: string; content?: string; jumpList?: string }
  forwardNotesMsg: UniversalCard & { type: '1140'; subType: '1140' }
  serviceEvaluateMsg: { type: '1150'; title?: string; content?: string; pageParams?: string }
  /** Never shown in a chat; its notice opens the announcement. */
  liveAnnouncementMsg: { type: '1160'; pageParams?: string }
  processCardMsg: {
    type: '1170'
    processType?: number | string
    processNo?: string
    projectName?: string
    stateName?: string
    createUserNotes?: string
  }
  universalCardMultiBtnMsg: UniversalCard & { type: '1200'; btnList?: CardButton[] }
  /** The people who were invited into the team; only `targetIds` see them, if there are any. */
  inviteMemberMsg: {
    type: '2001'
    inviteUserAccount: string
    inviteUserName: string
    inviteType: InvitationKind
    beInvitedUsers: { account: string; name: string }[]
    targetIds?: string[]
    applyUserId?: string
    applyUserName?: string
  }
  richTextCardMsg: { type: '3001'; title?: string; content?: string; richContent?: string }
}

type CardName = keyof Cards
export type Card = Cards[CardName]

export interface UniversalCard {
  title?: string
  content?: string
  /** Addresses of the icon, by environment. */
  uatIcon?: string
  prodIcon?: string
  backgroundImage?: string
  backgroundIcon?: string
  /** Anything but nothing shows "查看详情". */
  isDetailBtn?: string | number | boolean
  /** 1 a text page, 2 a rich-text page, any other an app page. */
  pageType?: string | number
  /** The app page of the inner edition, and of the public one. */
  appUrl?: string
  eappUrl?: string
  /** That page's query as JSON. */
  pageParams?: string
  richContent?: string
  /** From where the rich text is had, and with what. */
  appRequestUrl?: string
  requestBody?: string
}

export interface CardButton {
  btnName: string
  /** 1 to 3 an app page, 4 a conversation, 5 a text, 6 a rich text. */
  jumpType?: string
  appUrl?: string
  eappUrl?: string
  appDisplayState?: string
  eappDisplayState?: string
  pageParams?: string
  jumpAccount?: string
  conType?: string | number
}

/** A chat's draft, as a conversation's `localExtension` stores it. */
export interface ChatDraft {
  inputText: string
  atMembers: Mention[]
}
