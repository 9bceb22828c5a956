import { inject, type InjectionKey } from 'vue'
import type { Staff } from '@/api/records/contact'
import type { Message } from '@/api/records/im'
import type { Sender } from './senders'

/** What is known of the conversation that is open. */
export interface Facts {
  conversationId: string
  /** 1 with a person, 2 in a team. */
  kind: number
  /** With whom, or in which team. */
  target: string
  title: string
  /** The other, in a chat with one person; nothing until he is known. */
  person: Staff | undefined
  /** The project of a project's team; empty elsewhere. */
  projectNo: string
  /** The duty desk whose consultation this is; empty elsewhere. */
  dutyAccount: string
  dutyIcon: string
  /** Its second line: these answer under their own names. */
  technicalAccountIds: string[]
  /** From when on the user may see what was said; 0: all of it. */
  userJoinGroupTime: number
}

/** The chat in which a message stands, as all its pieces see it. They talk to each other through it. */
export interface Room extends Facts {
  /** How the chat names an account. */
  senderOf(account: string): Sender
  /** Goes to this message, by its server id. */
  find(messageServerId: string): void
  /** Puts a message that was taken back into the field again. */
  reEdit(message: Message): void
}

/** For messages that stand in no chat: in a merged record, among the favourites. */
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
