import { msgType } from '../../../src/lib/im/message'
import { control } from '../../controls'
import { refuse } from '../../on'
import { panel } from '../../page'
import { collection } from '../../store'
import { web } from '../../web'
import { fileAt, readFile } from '../files'
import { messages, type StoredMessage } from './model'
import { profileOf } from './profiles'
import { escaped } from '../../html'

/**
 * There is no speech recognition here. The texts of seeded voice messages are known; for others, somebody types the
 * text on the page `/dev`.
 */

const spoken = collection<{ id: string; text: string }>('im-spoken')

const codeOf = ({ attachment }: Pick<StoredMessage, 'attachment'>) =>
  fileAt(attachment?.url ?? '')?.attachCode ?? ''

export const speak = (attachCode: string, text: string): void => void spoken.add({ id: attachCode, text })
export const heardIn = (message: StoredMessage): string => spoken.get(codeOf(message))?.text ?? ''

const unheard = () =>
  messages.filter((one) => one.messageType === msgType.audio && !!codeOf(one) && !heardIn(one))

/** Sets the text of a voice message; without `id` of the newest one that has none. */
control('voice', ({ id, text = '' }: { id?: string; text?: string }) => {
  const message = id ? messages.get(id) : unheard().at(-1)
  speak(codeOf(message ?? refuse('没有待听写的语音')), text)
})

web.get('/dev/voices/:id', (context) => {
  const message = messages.get(context.req.param('id'))
  const file = message?.messageType === msgType.audio ? fileAt(message.attachment?.url ?? '') : undefined
  if (!file) return context.text('语音不存在', 404)
  return context.body(readFile(file.attachCode), 200, { 'content-type': file.type })
})

panel(
  '语音听写',
  () =>
    unheard()
      .slice(-8)
      .reverse()
      .map(
        ({ id, senderId }) => `<form data-name="voice"><input type="hidden" name="id" value="${id}">
      <b>${escaped(profileOf(senderId)?.name ?? '')}</b>
      <audio controls preload="none" src="/dev/voices/${id}"></audio>
      <input name="text" placeholder="说了什么" autocomplete="off"><button class="strong">写下</button></form>`,
      )
      .join('') || '<i>没有待听写的语音</i>',
  '“转文字”在写下之前没有结果。',
)
