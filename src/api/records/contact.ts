/** People, teams and duty desks as the app's own server knows them, beside the chat service. */

/** Whether somebody uses the chat, and how he gets in. */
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
  accountType: string
  /** "1": left the company; `handovers` took over. */
  hrState: string
  handovers: { accountId: string; icon: string; name: string }[]
  charges: { domainName: string; notesName: string }[]
  robotDescribes: string
  robotConversationId: string
  /** In a team: "0" owner, "1" member, "2" manager. */
  staffType?: '0' | '1' | '2'
}

/** Somebody as calls know him. Token and id are addresses, no secrets. */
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
