import type { Attachment } from './im'

/** People, teams and duty desks, as the app's own server stores them beside the chat service. */

/** Whether somebody has a chat account, and his login data for it. */
export interface AccountCheck {
  registerStatus: boolean
  accountId: string
  token: string
  /** 1: the phone is notified also while the user's web client is logged in. */
  multiNotice: 0 | 1
}

/** A person of the directory, as his card and the lists of people show him. */
export interface Staff {
  /** The chat account; empty for who doesn't use the chat. */
  accountId: string
  userAccount: string
  domainName: string
  name: string
  icon: string
  /** "服务商", "机器人", "澜图" … */
  userType: string
  dept: string
  /** Empty for who may not see it. */
  phone: string
  /** Empty unless he is one of the reader's usual contacts. */
  friendAccountId: string
  /** "1" for one of them. */
  friendState: '0' | '1'
  remark: string
  groupNames: string
  /** The state of work in words, "无" for none. */
  stateName: string
  stateType: string
  stateNameType: string
  /** "2" with `hrState` "I": left the company; `handovers` took over. */
  accountType: string
  hrState: string
  handovers: { accountId: string; icon: string; name: string }[]
  charges: { domainName: string; notesName: string }[]
  robotDescribes: string
  robotConversationId: string
  /** In a team: "0" owner, "1" member, "2" manager. */
  staffType?: '0' | '1' | '2'
}

/** A person's addresses for calls. Token and id are no secrets. */
export interface CallUser {
  token: string
  userId: string
  userName: string
  accountId: string
  quzelId: string
  /** 1: he is in a call, `callId`. */
  isMeeting: 0 | 1
  callId: string
}

/** The results of a search for people, teams, duty desks and messages. */
export interface Located {
  staffs: (Staff & { tips?: string })[]
  teams: TeamEntry[]
  messages: MessageHit[]
  consults: Consult[]
}

export interface LocateRequest {
  keyword: string
  /** 0 everything, 1 people, 3 messages, 4 what belongs to `projectNo`. */
  queryType: 0 | 1 | 3 | 4
  sourceType?: string
  userAccount?: string
  accountId?: string
  loginAccount?: string
  projectNo?: string
}

export interface TeamEntry {
  tid: string
  tname: string
  icon: string
  /** Empty unless it is a project's team. */
  projectNo: string
  /** The line in which the keyword stands. */
  message: string
}

export interface MessageHit {
  convType: 'PERSON' | 'TEAM'
  /** The other's account, or the team. */
  opposingAccount: string
  name: string
  tname: string
  icon: string
  userType: string
  tips: string
  projectNo: string
  body: string
}

/** A duty desk, and the user's consultation with it, if there is one. */
export interface Consult {
  consultTid: string
  name: string
  userAccount: string
  icon: string
  introduction: string
}

export interface DutyDesk {
  icon: string
  dutyName: string
  introduction: string
  /** "1" on duty, "2" off duty. */
  dutyState: '1' | '2'
}

export interface Phonebook {
  friends: (Staff & { alias: string })[]
  consults: Consult[]
  teams: TeamEntry[]
}

export interface ProjectEntry {
  projectNo: string
  projectName: string
}

/** An order, as its card in a chat shows it. */
export interface ChatOrder {
  orderCode: string
  taskType: string
  taskTypeName: string
  projectName: string
  demandNetworkName: string
  serviceName: string
  orderStatusName: string
  /** "1": a child project of a chain park. */
  chainParkFlag: string
}

export interface ChatOrderKeys {
  /** It is a work order of the user's, and `taskNo` its own number; else that of the service order. */
  isWork: boolean
  taskNo: string
  businessCategoryCode: string
  exitQualityFlag: boolean
  /** Of a chain's store that is worked on as a project: where it is, and how it stands. */
  project?: { networkNo: string; flowOrderState: number }
}

export interface HistoryRequest {
  pageNum: number
  pageSize: number
  keyword: string
  /** Days, "yyyy-MM-dd". */
  startTime: string
  endTime: string
  /** 1 with somebody, `toAccount`; 2 in a team, `tid`. */
  chatType?: number
  tid?: string
  toAccount?: string
  fromAccount?: string
  msgAccounts?: string[]
  /** Kinds of message, as texts. */
  msgType?: string[]
}

/** The server's names of the kinds of message. */
export type MessageKind =
  | 'TEXT'
  | 'PICTURE'
  | 'AUDIO'
  | 'VIDEO'
  | 'LOCATION'
  | 'FILE'
  | 'TIPS'
  | 'CUSTOM'
  | 'NOTIFICATION'

export interface HistoryHit {
  msgidServer: string
  fromNick: string
  icon: string
  msgTime: number
  msgType: MessageKind
  body: string
  /** JSON. */
  attach: string
  attachName: string
  /** Without its dot. */
  attachExt: string
  attachSize: number
  attachUrl: string
}

/** Messages forwarded as one record. */
export interface ForwardedMessages {
  /** From when to when, as it is shown. */
  scopeTime: string
  msgList: {
    accountId: string
    name: string
    iconCode: string
    createTime: string
    messageType: number
    text: string
    attachment?: Attachment
    /** The fields of a card. */
    attach?: Record<string, unknown>
  }[]
}

/** An item of the deal-with-later list: a message (`todoType` "1") or a whole conversation ("2"). */
export interface NewTodo {
  userAccount: string
  accountId: string
  todoType: '1' | '2'
  conversationId: string
  messageId?: string
  opposingAccount?: string
  msgTime?: number
  messageBody?: string
  attachment?: string
  messageType?: number
}

export interface TodoMessage {
  id: string
  conversationId: string
  /** The conversation's. */
  name: string
  messageId: string
  opposingAccount: string
  msgTime: number
  messageType: number
  messageBody: string
  attachment: string
}

export interface ProjectConversations extends ProjectEntry {
  cons: {
    conId: string
    /** "1" on the project's inner group. */
    innerProjectMark: '0' | '1'
  }[]
}

export interface TeamNotice {
  id: string
  notice: string
  /** The author's name. */
  name: string
  icon: string
  accountId: string
  updateTime: string
  isTop: 0 | 1
}

export interface NewTeamNotice {
  tid: string
  userAccount: string
  accountId: string
  notice: string
  id?: string
  isTop?: 1
  /** "0": not told in the chat. */
  announcedState?: '0'
}

/** The states of an invitation into a team: `inviteState`. The team's owner and managers decide. */
export const INVITED = { waiting: '0', approved: '1', refused: '2' } as const
export type InvitedState = (typeof INVITED)[keyof typeof INVITED]

export interface TeamInvitation {
  id: string
  tid: string
  inviteId: string
  inviteName: string
  receptionId: string
  receptionName: string
  inviteTime: string
  inviteState: InvitedState
}

/** The user's rights to a file: "1" where he has one. */
export interface FileRights {
  fileDownloadSet: string
  fileForwardSet: string
  fileShareSet: string
  previewSet: string
}

/** The long text of a card, as its page shows it. */
export interface RichTextInfo {
  answer: string
  fileDTOS: { downloadUrl: string; attachName: string }[]
}

export interface FavoriteGroup {
  id: string
  groupName: string
}

/** A saved item: a message ("1"), several as one record ("2"), or a note ("3"). */
export interface Favorite {
  id: string
  favoriteType: '1' | '2' | '3'
  groupId: string
  fromNick: string
  createTime: string
  updateTime: string
  // A message.
  accountId?: string
  fromAccount?: string
  toAccount?: string
  convType?: 'PERSON' | 'TEAM'
  msgidClient?: string
  msgidServer?: string
  msgTime?: string
  msgTimestamp?: number
  msgType?: MessageKind
  body?: string
  attach?: string
  /** `MessageExtension` as JSON. */
  serverExtension?: string
  // A record.
  shareName?: string
  messages?: {
    msgId: string
    text: string
    name: string
    messageType: number
    attachment?: { name?: string; ext?: string }
  }[]
  // A note.
  noteId?: string
  richTextContent?: string
  onlyNoteText?: string
  mainText?: string
}

/** A group of the user's contacts. */
export interface Subset {
  id: string
  groupName: string
  personNum: number
  /** Their names in one line. */
  personName: string
  staff: Staff[]
}
