import { lazyComponent } from '@/lib/lazyComponent'

/**
 * What other features can use of the chat. The code behind it is large, so each function here loads it at its first
 * call. Calls before the login wait for it.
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
/** The listeners are loaded first, since they handle the state of sent messages. */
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

/** The cache key of a team's data, which its chat and settings share. */
export const teamSeen = (teamId: string): string => `team ${teamId}`
export { marksOf } from './marks'
export type { KeptMessage } from './database/rows'
export type { Chat } from './choices'
export { conversationWith, startChat, type Target } from './startChat'
export { editionSourceType } from './edition'
export { openCardPage } from './cards'
export { stopAllAudio } from './audio'
export { imInfo, updateChatPageScrollState, updateChattingObj, updateTagerGroup } from './store'

/** A hint below the title bar that the chat isn't connected. With `overlay` it lies over the content. */
export const NetworkAlert = lazyComponent(() => import('./parts/NetworkAlert.vue'))

/** Opens the chat with a person. It asks for the user's consent and logs him in if necessary. */
export const talkTo = late(() => import('./talkTo'), 'talkTo')
/** Asks for the user's consent and logs him in if necessary. Answers whether the chat can be used. */
export const enterIM = late(consent, 'enterIM')

export const openServiceConsult = late(opening, 'openServiceConsult')
export const openSpecifyDutyDesk = late(opening, 'openSpecifyDutyDesk')
/** Offers to invite somebody who doesn't use the chat yet. */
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

/** The phone's copy of conversations and messages, including unsent ones. */
export const getMessagesByConversationId = late(copies, 'getMessagesByConversationId')
export const batchInsertMessages = late(copies, 'batchInsertMessages')
export const clearUnreadCount = late(copies, 'clearUnreadCount')
export const updateMessageVoiceInfo = late(copies, 'updateMessageVoiceInfo')
/** Empties this copy, when the user clears the app's cache. Unsent messages and drafts are kept. */
export const resetDatabase = late(() => import('./database'), 'resetDatabase')

/** The recent chats, as possible receivers. */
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

/** Calls somebody by his chat account; by video if no kind is given. */
export const startCallWithAccount = late(calls, 'startCallWithAccount')
/** Starts a meeting with members of a team, whose chat gets a card to join it. */
export const startMeeting = late(calls, 'startMeeting')
/** Loads the current state of a meeting's card. */
export const refreshCard = late(() => import('./calls/card'), 'refreshCard')
export const loadCallScreen = () => import('./calls/CallScreen.vue')
