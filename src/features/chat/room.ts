import { inject, type InjectionKey } from 'vue'
import type { Message } from '@/api/records/im'

/** The chat in which a message stands, as all its pieces see it. They talk to each other through it. */
export interface Room {
  conversationId: string
  /** 1 with a person, 2 in a team. */
  kind: number
  /** With whom, or in which team. */
  target: string
  /** The duty desk whose consultation this is; empty elsewhere. */
  dutyAccount: string
  dutyIcon: string
  /** Its second line: these answer under their own names. */
  technicalAccountIds: string[]
  /** From when on the user may see what was said; 0: all of it. */
  userJoinGroupTime: number
  /** Goes to this message, by its server id. */
  find(messageServerId: string): void
  /** Puts a message that was taken back into the field again. */
  reEdit(message: Message): void
}

/** For messages that stand in no chat: in a merged record, among the favourites. */
export const nowhere: Room = {
  ...{ conversationId: '', kind: 0, target: '', dutyAccount: '', dutyIcon: '', technicalAccountIds: [] },
  userJoinGroupTime: 0,
  find: () => {},
  reEdit: () => {},
}

export const roomKey: InjectionKey<Room> = Symbol('chat')
export const useRoom = (): Room => inject(roomKey, nowhere)
