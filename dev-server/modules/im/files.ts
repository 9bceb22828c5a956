import { cardOf, cusMsgType, isRecalled } from '../../../src/lib/im/message'
import type { Cards } from '../../../src/api/records/card'
import { chatFileUpload } from '../../../src/api/files'
import { on, refuse } from '../../on'
import { users } from '../../who'
import { entryOf, keepers, lasting, storedFiles, storeFile, type StoredFile } from '../files'
import { maySee, messages } from './model'
import { rightsTo } from './rights'

const KEEPER = 'chat'

on<unknown, { film?: string }>(chatFileUpload, ({ data, files: [file], user }) => {
  if (!file) refuse('没有收到文件')
  if (!file.bytes.byteLength) refuse('文件是空的，请重新选择')
  const stored = storeFile({ ...file, name: file.name || '未命名', owner: user.id, keeper: KEEPER })
  const film = data.film ? storedFiles.get(data.film) : undefined
  if (film?.owner === user.id) film.picture = stored.attachCode
  return { ...entryOf(stored), size: stored.size }
})

// A chat can be read without a network, and so can its pictures.
lasting.add(KEEPER)

/** Opens to who sent it, to who can read a message with it, and to who was sent a record that holds one. */
keepers.set(KEEPER, (file: StoredFile, userId) => {
  const { attachCode } = file
  if (file.owner === userId) return true
  const { fileDownloadSet, previewSet } = rightsTo(file, userId)
  if (fileDownloadSet !== '1' && previewSet !== '1') return false
  const account = users.get(userId)?.imAccount
  if (!account) return false
  const holding = messages.filter((one) => !!one.attachment?.url?.includes(attachCode) && !isRecalled(one))
  if (holding.some((one) => maySee(account, one))) return true
  const ids = holding.map(({ id }) => id)
  return messages.all().some((one) => {
    if (!one.attachment?.raw?.includes(`"${cusMsgType.forwardMsg}"`) || !maySee(account, one)) return false
    const list = cardOf<Cards['forwardMsg']>(one)?.messageList
    return !!list?.some(({ messageId }) => ids.includes(messageId))
  })
})
