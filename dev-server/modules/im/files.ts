import { chatFileUpload } from '../../../src/api/files'
import { on, refuse } from '../../on'
import { entryOf, keepers, lasting, storedFiles, storeFile, type StoredFile } from '../files'
import { wasSentFile } from './reading'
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

// Chats can be read without a network, so phones may cache their files.
lasting.add(KEEPER)

/**
 * A file of a chat can be opened by its sender, by everybody who can read the message, and by those who got it in a
 * forwarded record.
 */
keepers.set(KEEPER, (file: StoredFile, userId) => {
  const { attachCode } = file
  if (file.owner === userId) return true
  const { fileDownloadSet, previewSet } = rightsTo(file, userId)
  if (fileDownloadSet !== '1' && previewSet !== '1') return false
  return wasSentFile(userId, attachCode)
})
