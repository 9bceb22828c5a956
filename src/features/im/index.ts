import { lend } from '@/lib/part'

/**
 * The way into the chat for all other features. The client behind it is large and loads after the first page is
 * painted, so what needs it is a function that fetches it when it is called; a call that comes before the login
 * waits for it.
 */
function late<Room, Name extends keyof Room>(load: () => Promise<Room>, name: Name): Later<Room[Name]> {
  const call = async (...given: unknown[]) =>
    ((await load())[name] as (...given: unknown[]) => unknown)(...given)
  return call as Later<Room[Name]>
}
type Later<F> = F extends (...given: infer Given) => infer Answer
  ? (...given: Given) => Promise<Awaited<Answer>>
  : never

const consent = () => import('./consent')
const opening = () => import('./open')
/** How it goes with a message only those hear who follow the client. */
const sending = async () => {
  const [{ openGlobalListening }, room] = await Promise.all([import('./listeners'), import('./send')])
  openGlobalListening()
  return room
}
const people = () => import('./people')
const profiles = () => import('./profiles')
const nicknames = () => import('./nicknames')
const calls = () => import('./calls/bridge')
const copies = () => import('./database/copies')

/** Under which the phone keeps what it last heard of a team: its chat and its settings go on by that. */
export const teamSeen = (teamId: string): string => `team ${teamId}`
export { marksOf } from './marks'
export type { KeptMessage } from './database/rows'
export type { Chat } from './choices'
export { conversationWith, startChat, type Target } from './startChat'
export { editionSourceType } from './edition'
export { openCardPage } from './cards'
export { stopAllAudio } from './audio'
export { imInfo, updateChatPageScrollState, updateChattingObj, updateTagerGroup } from './store'

/** Tells that the chat isn't connected, below a page's header; `overlay` over its content. */
export const NetworkAlert = lend(() => import('./parts/NetworkAlert.vue'))

/** From a name in an order to the chat with that person: consent, login, chat. */
export const talkTo = late(() => import('./talkTo'), 'talkTo')
/** Consent and login alone; answers whether the chat can be used. */
export const enterIM = late(consent, 'enterIM')

export const openServiceConsult = late(opening, 'openServiceConsult')
export const openSpecifyDutyDesk = late(opening, 'openSpecifyDutyDesk')
/** Asks somebody who doesn't use the chat yet to begin with it, if the user wants that. */
export const remind = late(opening, 'remind')
export const forwardImageToIM = late(opening, 'forwardImageToIM')
export const forwardCardToIM = late(opening, 'forwardCardToIM')
export const forwardNotesToIM = late(opening, 'forwardNotesToIM')
export const forwardWithMessageIdToIM = late(opening, 'forwardWithMessageIdToIM')

export const qx_sendMessage = late(sending, 'qx_sendMessage')
export const qx_sendCustomMessage = late(sending, 'qx_sendCustomMessage')
export const qx_sendQuoteMessage = late(sending, 'qx_sendQuoteMessage')
export const revokeMessage = late(sending, 'revokeMessage')
export const deleteMessage = late(sending, 'deleteMessage')
export const deleteMessages = late(sending, 'deleteMessages')
export const setSessionMuteMode = late(sending, 'setSessionMuteMode')

/** The phone's copy of conversations and messages. It holds each message that came or went, and those unsent. */
export const getMessagesByConversationId = late(copies, 'getMessagesByConversationId')
export const batchInsertMessages = late(copies, 'batchInsertMessages')
export const clearUnreadCount = late(copies, 'clearUnreadCount')
export const updateMessageVoiceInfo = late(copies, 'updateMessageVoiceInfo')
/** Empties it, for whoever clears the app's cache. Unsent messages and drafts stay. */
export const resetDatabase = late(() => import('./database'), 'resetDatabase')

/** For whoever lets the user choose to whom something goes. */
export const recentChats = late(() => import('./choices'), 'recentChats')

export const getLocalAccountInfo = late(profiles, 'getLocalAccountInfo')
export const getTeamMemberNick = late(nicknames, 'getTeamMemberNick')
export const clearTeamNickCacheByTeamId = late(nicknames, 'clearTeamNickCacheByTeamId')

export const getAllMemebers = late(people, 'getAllMemebers')
export const transferTeamOwner = late(people, 'transferTeamOwner')
export const updateTeamMemberRole = late(people, 'updateTeamMemberRole')
export const updateTeamInfo = late(people, 'updateTeamInfo')
export const inviteMember = late(people, 'inviteMember')
export const kickMember = late(people, 'kickMember')
export const manageFriend = late(people, 'manageFriend')

/** Calls somebody by his chat account, by video unless told otherwise. */
export const startCallWithAccount = late(calls, 'startCallWithAccount')
/** A meeting with members of a team, who find it in its chat. */
export const startMeeting = late(calls, 'startMeeting')
/** What the room of a meeting's card has come to. */
export const refreshCard = late(() => import('./calls/card'), 'refreshCard')
export const loadCallScreen = () => import('./calls/CallScreen.vue')
