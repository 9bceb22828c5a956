import type { MsgSendState, MsgType, NotificationType } from '@/lib/im/message'

/**
 * The records of instant messaging: conversations, messages and teams, the calls to the chat service (`ImCalls`) and
 * its events (`ImEvents`). Extensions are JSON texts that the service stores without reading them.
 */

// ---- Conversations ----

export interface LastMessage {
  messageType: MsgType
  text: string
  sendingState: MsgSendState
  senderName: string
  attachment?: Attachment
  serverExtension: string
  messageRefer: { senderId: string; createTime: number; messageClientId: string; messageServerId: string }
}

export interface Conversation {
  /** `own account|1 or 2|target`. */
  conversationId: string
  /** 1 with a person, 2 of a team. */
  type: 1 | 2
  name: string
  avatar: string
  mute: boolean
  stickTop: boolean
  /** The service's own groups that hold it. */
  groupIds: string[]
  /** The draft, kept on this phone. */
  localExtension: string
  /** Marks that all of the user's phones see: see `ConversationMarks`. */
  serverExtension: string
  lastMessage?: LastMessage
  unreadCount: number
  createTime: number
  updateTime: number
}

export interface ConversationMarks {
  /** The user marked it unread. */
  unread?: boolean
  /** "[@所有人]" or "[有人@我]", until it is opened. */
  aitInfo?: string
  dutyAccount?: string
  dutyName?: string
  dutyIcon?: string
  teamTypeCode?: string
  processNo?: string
  customerUserId?: string
  projectNo?: string
}

export interface CloudGroup {
  groupId: string
  name: string
}

// ---- Messages ----

export interface Attachment {
  /** A card's JSON text. */
  raw?: string
  /** Where the file is had, once it has been sent. */
  url?: string
  /** The file on this phone, on the one that sends it. */
  path?: string
  /** Without its ending. */
  name?: string
  /** With its dot. */
  ext?: string
  size?: number
  /** Milliseconds. */
  duration?: number
  width?: number
  height?: number
  /** The event in a team, and the people whom it concerns. */
  type?: NotificationType
  targetIds?: string[]
  updatedTeamInfo?: Partial<Team>
}

export interface MessageConfig {
  /** false: the conversation's last message stays what it was. */
  lastMessageUpdateEnabled?: boolean
  /** false: it doesn't count as unread. */
  unreadEnabled?: boolean
}

export interface Message {
  /** Made by the sender; stays the same however often it is sent. */
  messageClientId: string
  /** Empty until the service has stored it. */
  messageServerId: string
  conversationId: string
  conversationType: 1 | 2
  senderId: string
  receiverId: string
  isSelf: boolean
  fromNick: string
  createTime: number
  messageType: MsgType
  text: string
  attachment?: Attachment
  serverExtension: string
  callbackExtension?: string
  messageConfig?: MessageConfig
  sendingState: MsgSendState
  modifyTime?: number
  modifyAccountId?: string
}

/** The options of a message. */
export interface SendOptions {
  /** Goes to the receiver's phone when its app is closed, and comes back when he taps the notice. */
  pushPayload?: string
  /** The replacement for forbidden words. */
  replacement?: string
}

export interface DeletedMessage {
  conversationId: string
  messageClientId: string
  messageServerId: string
}

// ---- People and teams ----

export interface Profile {
  accountId: string
  name: string
  avatar: string
  /** 1 male, 2 female, 0 unknown. */
  gender: number
  /** `ProfileMarks` as JSON. */
  serverExtension: string
}

export interface ProfileMarks {
  /** The kind of person, as shown: "服务商", "机器人", "澜图" … */
  userType?: string
  nickName?: string
  dutyIcon?: string
}

export interface Team {
  teamId: string
  name: string
  avatar: string
  /** 0 everybody may add people, 1 the owner or a manager approves. */
  joinMode: 0 | 1
  /** `TeamMarks` as JSON. */
  serverExtension: string
  ownerAccountId: string
  memberCount: number
  /** false once it was dismissed, or the user left it. */
  isValidTeam: boolean
  createTime: number
}

export interface TeamMarks {
  projectNo?: string
  projectName?: string
  dutyAccount?: string
  dutyName?: string
  dutyIcon?: string
  /** The second line of a duty desk, joined by commas. */
  technicalAccountId?: string
  /** The team of the consultation. */
  consultTid?: string
  [more: string]: unknown
}

export interface TeamMember {
  accountId: string
  /** 0 member, 1 owner, 2 manager. */
  memberRole: 0 | 1 | 2
  joinTime: number
  teamNick: string
}

// ---- The service ----

/** The error codes of refused calls. */
export const IM_CODE = {
  /** The account, or its token, isn't known (any more). */
  badLogin: 302,
  /** No right to do this to the team. */
  noRight: 802,
  /** Not a member of the conversation, or there is no such thing. */
  notFound: 404,
  /** Too late to take a message back. */
  tooLate: 107314,
  noTeamNick: 108404,
  /** The connection is down. */
  broken: 192005,
} as const

/** The greatest length of a message's text. */
export const LONGEST_TEXT = 5000

/** The calls to the chat service; each takes one record. All but the login need the login. */
export interface ImCalls {
  /** The events after `seen`, the last one that this phone had, follow. */
  imLogin(asked: { account: string; token: string; seen?: number }): { seq: number }
  imLogout(asked: object): void
  /** The user's other phones that are logged in now. */
  getLoginClients(asked: object): { clientId: string; name: string }[]
  kickLoginClient(asked: { clientId: string }): void
  /** By which channel of which phone maker notices reach the closed app. */
  setOfflinePush(asked: { channels: Record<string, Record<string, string>> }): void

  /** The newest first, pinned ones before all others. `groupId`: only those in that group. */
  getConversationList(asked: { offset: number; limit: number; groupId?: string }): Conversation[]
  getConversation(asked: { conversationId: string }): Conversation
  getConversationListByIds(asked: { conversationIds: string[] }): Conversation[]
  deleteConversation(asked: { conversationId: string; clearMessages?: boolean }): void
  stickTopConversation(asked: { conversationId: string; stickTop: boolean }): void
  /** Replaces the whole text. */
  updateConversationServerExtension(asked: { conversationId: string; serverExtension: string }): void
  getUnreadCountByIds(asked: { conversationIds: string[] }): number
  clearUnreadCountByIds(asked: { conversationIds: string[] }): void
  /** Of all conversations that aren't muted. */
  getTotalUnreadCount(asked: object): number

  getConversationGroups(asked: object): CloudGroup[]
  createConversationGroup(asked: { name: string; conversationIds?: string[] }): CloudGroup
  addConversationsToGroup(asked: { groupId: string; conversationIds: string[] }): void
  removeConversationsFromGroup(asked: { groupId: string; conversationIds: string[] }): void

  /** A message that is known already is not stored again, but answered again. */
  sendMessage(asked: { message: Message; conversationId: string } & SendOptions): Message
  /** Changes what is given; a recall is a change of `serverExtension`. */
  modifyMessage(asked: {
    conversationId: string
    messageServerId: string
    text?: string
    attachment?: Attachment
    serverExtension?: string
    pushContent?: string
  }): { errorCode: number; message: Message }
  /** Takes messages of one conversation out of the user's own sight. */
  deleteMessages(asked: {
    conversationId: string
    messageClientIds: string[]
    serverExtension?: string | null
  }): void
  /** `direction` 0: older ones, the newest first; 1: newer ones, the oldest first. The anchor isn't among them. */
  getMessageList(asked: {
    conversationId: string
    limit: number
    direction?: 0 | 1
    anchorMessage?: { messageServerId: string; createTime: number }
    beginTime?: number
    endTime?: number
    messageTypes?: number[]
  }): Message[]
  /** Those of the user's own messages that have arrived, whatever this phone heard of it. */
  getMessageListByClientIds(asked: { messageClientIds: string[] }): Message[]
  clearHistoryMessage(asked: { conversationId: string }): void
  /** Empty where nothing was understood. */
  voiceToText(asked: { voiceUrl: string; sampleRate?: string; duration: number; mimeType?: string }): string

  getTeamInfo(asked: { teamId: string }): Team
  updateTeamInfo(asked: {
    teamId: string
    info: Partial<Pick<Team, 'name' | 'avatar' | 'joinMode' | 'serverExtension'>>
  }): void
  /** `roleQueryType` 0: everybody, 1: owner and managers. The next page begins at `nextToken`; "" ends the list. */
  getTeamMemberList(asked: { teamId: string; roleQueryType?: 0 | 1; nextToken?: string; limit?: number }): {
    memberList: TeamMember[]
    nextToken: string
  }
  getTeamMemberListByIds(asked: { teamId: string; accountIds: string[] }): TeamMember[]
  inviteTeamMembers(asked: { teamId: string; accountIds: string[] }): void
  kickTeamMembers(asked: { teamId: string; accountIds: string[] }): void
  updateTeamMemberRole(asked: { teamId: string; accountIds: string[]; memberRole: 0 | 2 }): void
  transferTeam(asked: { teamId: string; accountId: string }): void
  dismissTeam(asked: { teamId: string }): void
  leaveTeam(asked: { teamId: string }): void

  addFriend(asked: { accountId: string }): void
  deleteFriend(asked: { accountId: string; deleteAlias?: boolean }): void
  /** Nothing stands for an account that isn't known. */
  getUserList(asked: { accountIds: string[] }): Profile[]
  setP2PMessageMuteMode(asked: { accountId: string; mute: boolean }): void
  setTeamMessageMuteMode(asked: { teamId: string; mute: boolean }): void
  /** 0 seconds ends it. */
  subscribeUserStatus(asked: { accountIds: string[]; seconds: number }): void
}

/** The events of the chat service. */
export interface ImEvents {
  onDataSync: 'start' | 'finish' | 'fail'
  onTotalUnreadCountChanged: number
  /** Of one conversation, the oldest first; also the user's own from another phone. */
  onReceiveMessages: Message[]
  onReceiveMessagesModified: Message[]
  onMessageDeletedNotifications: DeletedMessage[]
  /** The user emptied them, on this phone or another. */
  onClearHistoryNotifications: { conversationId: string }[]
  onConversationCreated: Conversation
  onConversationDeleted: string[]
  onConversationChanged: Conversation[]
  onTeamInfoUpdated: Team
  onTeamDismissed: Team
  /** The user left it, or was removed. */
  onTeamLeft: Team
  onUserStatusChanged: { accountId: string; online: boolean }[]
}

/** An event with its number, by which a phone acknowledges it, and the service's time. */
export type ImNews = {
  [E in keyof ImEvents]: { seq: number; event: E; data: ImEvents[E]; time: number }
}[keyof ImEvents]

declare module '@/lib/socket' {
  interface SocketCalls extends ImCalls {}
  interface SocketEvents {
    im: ImNews
  }
}

// ---- The app's own server ----

export interface ImAccount {
  account: string
  token: string
}

/** A conversation group as the user sees it above his list. */
export interface ConversationGroup {
  id: string
  title: string
  /** "unread", "aitMe", "dealWithLater", "projectGroup"; any other is the user's own. */
  groupCode: string
  /** The service's group of that name, once there is one. */
  groupId?: string
  /** "1" shown, "0" hidden. */
  hideState: '0' | '1'
  /** "0" for the user's own. */
  defaultState: '0' | '1'
  count?: number
  /** "1": the conversation that was asked about is in it. */
  includeStatus?: '0' | '1'
}
