import { inject, type InjectionKey } from 'vue'
import type { Staff } from '@/api/records/contact'
import type { Message } from '@/api/records/im'
import type { Sender } from './senders'

/** The facts about the open conversation. */
export interface Facts {
  conversationId: string
  /** 1: a person, 2: a team. */
  kind: number
  /** The account of the person, or the id of the team. */
  target: string
  title: string
  /** The other person in a chat of two; undefined until he has loaded. */
  person: Staff | undefined
  /** The project that a team belongs to; "" without one. */
  projectNo: string
  /** The account of the duty desk, if the chat is a consultation; else "". */
  dutyAccount: string
  dutyIcon: string
  /** The accounts of its second-level support, who answer under their own names. */
  technicalAccountIds: string[]
  /** The time from which the user may read messages; 0 means all. */
  userJoinGroupTime: number
}

/** The open chat, as its components see it, and through which they communicate. */
export interface Room extends Facts {
  /** The sender's name and picture in this chat. */
  senderOf(account: string): Sender
  /** Scrolls to this message, by its server id. */
  find(messageServerId: string): void
  /** Puts the text of a recalled message into the input field again. */
  reEdit(message: Message): void
}

/** For messages outside a chat, such as those of a merged record or the favourites. */
const nowhere: Room = {
  conversationId: '',
  kind: 0,
  target: '',
  title: '',
  person: undefined,
  projectNo: '',
  dutyAccount: '',
  dutyIcon: '',
  technicalAccountIds: [],
  userJoinGroupTime: 0,
  senderOf: (name) => ({ name, avatar: '', tag: '', isRobot: false }),
  find: () => {},
  reEdit: () => {},
}

export const roomKey: InjectionKey<Room> = Symbol('chat')
export const useRoom = (): Room => inject(roomKey, nowhere)
