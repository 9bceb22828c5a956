import { deepClone } from '@/lib/clone'
import { msgSendState, msgType, parseConversationId } from '@/lib/im/message'
import { files } from '@/platform/files'
import { measure } from '@/platform/pictures/measure'
import { DISCONNECTED, socket, type SocketFailure } from '@/platform/socket'
import { storage } from '@/platform/storage'
import type { CallFailure } from '../failure'
import { whenDropped } from '../renewal'
import { chatFileUpload } from '../files'
import type { Attachment, Message, SendOptions } from '../records/im'
import { nim, tell, whenIn } from '.'
import { forgetUnsent, keepUnsent, markFailed } from './unsent'

const patience = 60_000

/**
 * The queues in which messages of a conversation are sent in order. Files have a queue of their own, so that a text
 * needn't wait for the film before it.
 */
const turns = new Map<string, Promise<unknown>>()

/**
 * Waits until the messages before it are sent. Answers true when these have waited for the network in vain, so that
 * this one fails without trying.
 */
async function turn(lane: string, until: Promise<unknown>): Promise<boolean> {
  const before = turns.get(lane)
  const mine = Promise.allSettled([before, until])
  turns.set(lane, mine)
  void mine.then(() => turns.get(lane) === mine && turns.delete(lane))
  await before
  return !!before && !nim.loggedIn
}

/** A message of the user's own, as it is stored on this phone and shows in its chat. */
function ownMessage(message: Message, conversationId: string, senderId: string): Message {
  const { kind, target } = parseConversationId(conversationId)
  return {
    ...message,
    conversationId,
    conversationType: kind === 2 ? 2 : 1,
    senderId,
    receiverId: target,
    isSelf: true,
    sendingState: msgSendState.sending,
  }
}

/**
 * Puts a message into its chat without sending it: it shows as failed there, and a tap sends it. The login of its
 * sender may have ended by now.
 */
export function leaveUnsent(message: Message, conversationId: string, senderId: string): Message {
  const mine = { ...ownMessage(message, conversationId, senderId), sendingState: msgSendState.failed }
  keepUnsent(mine)
  markFailed(mine)
  if (senderId === nim.account) tell('onSendMessage', mine).catch((error) => console.error(error))
  return mine
}

/** Notes what the user is saying: after a crash it stands in its chat as failed. Without a message he has ended. */
export function noteSpoken(message: Message | undefined, conversationId: string, senderId: string): void {
  if (message) storage.set('imSpoken', ownMessage(message, conversationId, senderId))
  else storage.remove('imSpoken')
}

/**
 * Sends a message, after uploading its file. Its client id is the idempotency key of all retries, so the service
 * stores it once, and a failed message can be sent again as it is. `onSendMessage` reports the progress. `stands` is
 * called when the message is stored on this phone and shows in its chat.
 */
export async function sendMessage(
  message: Message,
  conversationId: string,
  options: SendOptions = {},
  stands?: () => void,
): Promise<Message> {
  const mine = ownMessage(message, conversationId, nim.account)
  const report = (more: Partial<Message>) => {
    Object.assign(mine, more)
    tell('onSendMessage', deepClone(mine)).catch((error) => console.error(error))
  }
  const hasFile = !!mine.attachment?.path && !mine.attachment.url
  let through = () => {}
  const until = new Promise<void>((resolve) => (through = resolve))
  const before = turn(`${conversationId} ${hasFile}`, until)
  let over = false
  const fail = () => {
    if (over) return
    over = true
    markFailed(mine)
    report({ sendingState: msgSendState.failed })
    through()
  }
  // It goes out under the login that wrote it, or not at all: the next one may be somebody else's. He can send it again.
  const forget = whenDropped(fail)
  let limit = patience
  try {
    keepUnsent(mine)
    if (isFilm(mine) && !mine.attachment!.width) await takeMeasures(mine)
    report({})
    stands?.()
    if (await before) limit = 0
    if (hasFile) {
      report({
        attachment: await insist(
          () => uploaded(mine),
          limit,
          () => over,
        ),
      })
      // The next try begins here.
      keepUnsent(mine)
    }
    const { path, ...attachment } = mine.attachment ?? {}
    const wired = { ...mine, ...(mine.attachment && { attachment }) }
    const sent = await insist(
      () => socket.call('sendMessage', { message: wired, conversationId, ...options }),
      limit,
      () => over,
    )
    forgetUnsent(mine.messageClientId)
    report({ ...sent, ...(sent.attachment && { attachment: { ...sent.attachment, ...(path && { path }) } }) })
    return mine
  } catch (failure) {
    // The page that asked closed with the login, and whoever logs in next wants to read nothing of it.
    if (over) return new Promise<never>(() => {})
    fail()
    throw failure
  } finally {
    forget()
    through()
  }
}

const isFilm = ({ messageType, attachment }: Message) =>
  !!attachment?.path && (messageType === msgType.image || messageType === msgType.video)

async function takeMeasures(message: Message): Promise<void> {
  const kind = message.messageType === msgType.image ? 'image' : 'video'
  const found = await measure(message.attachment!.path!, kind).catch(() => undefined)
  message.attachment = { ...message.attachment, ...found }
}

async function uploaded(message: Message): Promise<Attachment> {
  const { attachment = {}, messageClientId, messageType, conversationId } = message
  const path = attachment.path!
  const options = { quiet: true, requestId: messageClientId }
  const { code, url, size } = await chatFileUpload(path, { conversationId }, options)
  if (messageType === msgType.video) await showFrame(path, { conversationId, film: code })
  return { ...attachment, url, size }
}

/** Uploads the first frame of a film as its preview. When this fails, the film is sent without one. */
async function showFrame(path: string, form: Record<string, string>): Promise<void> {
  try {
    const { frameOf } = await import('@/platform/films')
    const frame = files.hold((await frameOf(path)).picture, 'frame.jpg')
    await chatFileUpload(frame, form, { quiet: true }).finally(() => files.remove(frame))
  } catch (error) {
    console.warn('A film goes out without its first frame', error)
  }
}

/**
 * Retries while the network is down. Whether an earlier attempt had arrived, the server decides by the idempotency
 * key.
 */
async function insist<T>(run: () => Promise<T>, limit: number, isOver: () => boolean): Promise<T> {
  const end = Date.now() + limit
  for (;;) {
    await whenIn(Math.max(end - Date.now(), 0))
    if (isOver()) throw { code: DISCONNECTED, message: '登录已结束' } satisfies SocketFailure
    try {
      return await run()
    } catch (failure) {
      const { code, refused, answer } = failure as Partial<SocketFailure & CallFailure>
      const isGone = (answer as { gone?: boolean } | undefined)?.gone
      const unanswered = code === DISCONNECTED || (refused === false && !isGone)
      if (!unanswered || Date.now() > end) throw failure
      await new Promise((resolve) => setTimeout(resolve, 500))
    }
  }
}
