/*
 * Carries out the actions of a message's menu. `run` picks the handler for an action and hands it
 * the menu's target, from which most handlers need just the message. Files pass `checkFile` before
 * they are forwarded, downloaded or shared, while other media are saved to the album without it.
 * Transcripts are looked for in the message, then on the server, and only then made by speech
 * recognition. Handlers report their outcome to the user themselves, mostly as a short text.
 */
import { addFavorite, queryVoiceText, saveVoiceText, setDealWithLater } from '@/api/im'
import { nim } from '@/api/nim'
import { createTextMessage } from '@/api/nim/create'
import { IM_CODE } from '@/api/records/im'
import { deleteMessage, imInfo, revokeMessage, updateMessageVoiceInfo, updateTagerGroup } from '@/features/im'
import { fileDownload, filePreview, sharePop } from '@/features/media'
import { msgType } from '@/lib/im/message'
import { now } from '@/lib/time'
import { copyText } from '@/platform/device'
import { emit } from '@/platform/events'
import { withLoading, hideLoading, showLoading, showModal, showOnlyText } from '@/platform/feedback'
import { files } from '@/platform/files'
import { whyNotLoaded } from '@/platform/files/full'
import { download } from '@/platform/http'
import { open } from '@/platform/pages'
import { keepInAlbum } from '@/platform/pictures'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import { checkFile, fileName } from './files'
import { copied, type Action } from './menu'
import type { ChatMessage } from './talk'

/** The actions of a message's menu that need nothing but the message itself. */
type Own = Exclude<Action, 'quote' | 'multiplechoice'>

interface MenuTarget {
  message: ChatMessage
  /** The menu was opened on the transcript of a voice message. */
  voiceText?: boolean
  /** Shows or hides the transcript of a voice message. */
  showTranscript: (voice: Voice) => void
}
/**
 * A change to a transcript. Hiding passes `showVoiceText: 0` without a text; showing passes 1,
 * with the text if it is new.
 */
type Voice = Pick<ChatMessage, 'voiceText' | 'showVoiceText'>

/**
 * The type demands a handler for each action except 'quote' and 'multiplechoice', so a new action
 * in the menu doesn't compile until it is added here or excluded from `Own`.
 */
export const run: Record<Own, (target: MenuTarget) => unknown> = {
  copy: ({ message, voiceText }) => copyText(copied(message, voiceText)),
  forward: handleForwardMsg,
  later: ({ message }) => handleDealWithLaterMsg(message),
  trashcan: ({ message }) => handleDeleteMsg(message),
  view: ({ message }) => void viewFile(message),
  download: ({ message }) => handleFileDown(message),
  share: ({ message }) => shareToWechat(message),
  withdraw: ({ message }) => handleRecallMsg(message),
  collect: ({ message }) => handleCollect(message),
  totext,
  totext_return: (target) => showVoice(target, { showVoiceText: 0 }),
}

/**
 * Missing attachment fields become empty texts, so callers can test `path` for truth and needn't
 * handle undefined.
 */
const fileOf = ({ attachment }: ChatMessage) => ({
  url: attachment?.url ?? '',
  name: fileName(attachment),
  path: attachment?.path ?? '',
})

/** Opens the page that asks for the receivers. */
export function openForward(messages: ChatMessage[], type?: 1 | 2): void {
  open('pages/page/im/pages/chat/forwardMessage').channel.emit('forwardMessageDatas', { messages, type })
}

async function handleForwardMsg({ message, voiceText }: MenuTarget): Promise<void> {
  // On a transcript, the text is forwarded as a new text message, not the recording it belongs to.
  if (voiceText) return openForward([createTextMessage(message.voiceText ?? '')])
  if (message.messageType === msgType.file && !(await checkFile(fileOf(message).url, 'forward'))) return
  openForward([message])
}

async function handleDealWithLaterMsg(message: ChatMessage): Promise<void> {
  const { ok, data } = await withLoading('', () =>
    setDealWithLater({
      userAccount: session.user.userAccount,
      accountId: imInfo.account,
      todoType: '1',
      messageId: message.messageServerId,
      opposingAccount: message.senderId,
      msgTime: message.createTime,
      conversationId: message.conversationId,
      messageBody: message.text,
      attachment: message.attachment?.raw,
      messageType: message.messageType,
    }),
  )
  if (!ok) return showOnlyText('添加稍后处理失败')
  showOnlyText('已添加到稍后处理')
  const key = 'dealWithLater'
  // A missing group or count is taken as 0, so the first message gives 1, and a count of 4 becomes
  // 5. The count only rises if the reply carries data, but the list is told to update after each
  // successful reply.
  const { count = 0 } = imInfo.groups.find(({ groupCode }) => groupCode === key) ?? {}
  if (data) updateTagerGroup({ key, count: count + 1 })
  emit('updateDealWithLaterList')
}

async function handleDeleteMsg(message: ChatMessage): Promise<void> {
  const question = {
    title: '删除',
    content: '删除此消息',
    confirmText: '删除',
    danger: true,
  }
  if (!(await showModal(question)).confirm) return
  // The second callback turns a failed deletion into a text for the user, so the promise doesn't
  // reject because of it.
  await deleteMessage(message).then(
    () => showOnlyText('删除成功'),
    () => showOnlyText('删除失败'),
  )
}

async function handleRecallMsg(message: ChatMessage): Promise<void> {
  const question = { title: '撤回', content: '撤回此消息', confirmText: '撤回' }
  if (!(await showModal(question)).confirm) return
  // Only a failure is reported here. The code for a message that is too old gets its own text,
  // since trying again wouldn't help.
  await revokeMessage(message).catch((failure: { code?: number }) =>
    showOnlyText(failure.code === IM_CODE.tooLate ? '撤回消息超过时间限制' : '撤回消息失败'),
  )
}

async function handleCollect({ messageServerId }: ChatMessage): Promise<void> {
  const asked = { favoriteType: 1, msgidServer: messageServerId, accountId: imInfo.account } as const
  const { ok } = await withLoading('', () => addFavorite(asked))
  if (ok) showOnlyText('收藏成功！')
}

// ---- Files ----

/** The path of a downloaded file on the phone; undefined if it has been deleted. */
export async function savedCopy(message: ChatMessage): Promise<string | undefined> {
  // The map leads from a file's address to its path on the phone. An entry can outlive its file,
  // so the path is returned only if `files.info` finds something there.
  const path = storage.get('IMFileStorageMap')?.[fileOf(message).url]
  return (
    path &&
    files.info(path).then(
      () => path,
      () => undefined,
    )
  )
}

/**
 * Opens the saved copy if there is one; otherwise it does the same as the download action,
 * including the check of the file.
 */
async function viewFile(message: ChatMessage): Promise<void> {
  const path = await savedCopy(message)
  if (path) filePreview(fileOf(message).name, path, false)
  else void handleFileDown(message)
}

async function handleFileDown(message: ChatMessage): Promise<void> {
  const { url, name } = fileOf(message)
  // Anything but a file message, such as a picture, goes to the album; files are checked first and
  // then left to `fileDownload`.
  if (message.messageType !== msgType.file) return toAlbum(message)
  if (await checkFile(url, 'download')) await fileDownload(url, name)
}

async function toAlbum(message: ChatMessage): Promise<void> {
  const { url, path: own } = fileOf(message)
  const { name = '', ext = '' } = message.attachment ?? {}
  showLoading('下载中...')
  try {
    // A path in the message may point to a file that is gone, in which case the address is
    // downloaded. A file that is there gets status 200, so that both cases pass the same test
    // below.
    const there = own && (await files.info(own).catch(() => undefined))
    const loaded = there ? { status: 200, path: own } : await download({ address: url })
    // `download` can resolve with another status, so this is thrown to reach the same message to
    // the user as a failed transfer.
    if (loaded.status !== 200) throw new Error(`The file was refused: ${loaded.status}`)
    const { path } = loaded
    // The time in the name keeps copies apart: a `name` of "a" and an `ext` of ".jpg", saved at
    // 1000 and at 2000, give "a1000.jpg" and "a2000.jpg".
    if (!(await keepInAlbum(await files.copy(path, `${name}${now()}${ext}`, 'downloads')))) return
    hideLoading()
    showOnlyText('已保存至相册')
  } catch (failure) {
    hideLoading()
    showOnlyText(whyNotLoaded(failure))
  }
}

async function shareToWechat(message: ChatMessage): Promise<void> {
  const { url, name } = fileOf(message)
  if (await checkFile(url, 'share')) await sharePop({ title: name, file: { name, url } }, ['微信好友'])
}

// ---- Transcripts of voice messages ----

function showVoice({ message, showTranscript }: MenuTarget, voice: Voice, keeps = true): void {
  // The change is shown first and then passed on without waiting, so the display doesn't depend on
  // `updateMessageVoiceInfo`. With `keeps` false it is only shown.
  showTranscript(voice)
  if (keeps) void updateMessageVoiceInfo(message.messageClientId, voice)
}

/**
 * Shown in place of a transcript when nothing was recognised. `totext` also compares with it, so a
 * message that carries this text is treated as having no transcript yet.
 */
const APOLOGY = '非常抱歉，无法识别语音内容！'

/** Uses the transcript that the phone has, else the server's, else asks the speech recognition. */
async function totext(target: MenuTarget): Promise<void> {
  const { message } = target
  if (message.voiceText && message.voiceText !== APOLOGY) return showVoice(target, { showVoiceText: 1 })
  const { messageServerId: msgidServer, attachment: { url = '', duration = 0 } = {} } = message
  // A failed query counts as no stored transcript, so recognition is still tried.
  const stored = await queryVoiceText({ msgidServer }, { quiet: true }).catch(() => undefined)
  if (stored?.ok && stored.data?.content)
    return showVoice(target, { voiceText: stored.data.content, showVoiceText: 1 })
  const asked = { voiceUrl: url, sampleRate: '44kHz', duration, mimeType: 'audio/mp3' }
  // Undefined stands for a failed request and an empty text for speech that wasn't recognised. The
  // two must stay distinct, because only the second shows the apology as a transcript.
  const content = await nim.voiceToText(asked).catch(() => undefined)
  if (content === undefined) return showOnlyText('语音转文字失败，请稍后重试')
  // An empty result isn't stored, since a later attempt may succeed.
  if (!content) return showVoice(target, { voiceText: APOLOGY, showVoiceText: 1 }, false)
  showVoice(target, { voiceText: content, showVoiceText: 1 })
  // Lets the query above find the text next time. The user already sees it, so a failure here is
  // ignored.
  void saveVoiceText({ msgidServer, content }, { quiet: true }).catch(() => {})
}
