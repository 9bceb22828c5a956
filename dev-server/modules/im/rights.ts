/*
 * Holds what each person may do with a chat file, tells phones about it, and offers a control and
 * a panel to change it. rightsTo takes the first match and never merges rules: owner, then the
 * person's rule, then the file's, then everything allowed. The panel's form bears the control's
 * name, and its fields are the control's parameters.
 */
import { getFileInfo } from '../../../src/api/im'
import type { FileRights } from '../../../src/api/records/contact'
import { msgType } from '../../../src/lib/im/message'
import { control } from '../../controls'
import { on, refuse } from '../../on'
import { choice, panel } from '../../page'
import { collection } from '../../store'
import { who } from '../../who'
import { fileAt, type StoredFile } from '../files'
import { messages } from './model'

/**
 * Restrictions for the files of a chat. By default everything is allowed; the sender of a file always has all rights.
 */

const USES = ['fileDownloadSet', 'fileForwardSet', 'fileShareSet', 'previewSet'] as const
const all = (open: boolean): FileRights => {
  const set = open ? '1' : '0'
  return { fileDownloadSet: set, fileForwardSet: set, fileShareSet: set, previewSet: set }
}

/** The id is a file, or a file with a person, which has priority. */
const rules = collection<FileRights & { id: string }>('im-file-rights')

/**
 * A person's rule wins even over a locked file: with all '0' for the file and previewSet '1' for
 * him, he can still preview it.
 */
export function rightsTo(file: StoredFile | undefined, userId: string): FileRights {
  if (!file || file.owner === userId) return all(true)
  const { attachCode } = file
  return rules.get(`${attachCode} ${userId}`) ?? rules.get(attachCode) ?? all(true)
}

/**
 * Without a user the key ends in a space, which trim removes; what is left is the plain file code
 * that rightsTo looks up last.
 */
const setRights = (attachCode: string, rights: FileRights, userId = ''): void =>
  void rules.add({ id: `${attachCode} ${userId}`.trim(), ...rights })
export const lock = (attachCode: string): void => setRights(attachCode, all(false))

on(getFileInfo, ({ data, user }) => {
  const { fileDownloadSet, fileForwardSet, fileShareSet, previewSet } = rightsTo(fileAt(data.url), user.id)
  return { fileDownloadSet, fileForwardSet, fileShareSet, previewSet }
})

/** `{ file, may: 'previewSet,fileDownloadSet', who }`: allows only these actions; without `who` for everybody. */
control('rights', ({ file, may = '', who: name }: { file: string; may?: string; who?: string }) => {
  const found = fileAt(file) ?? refuse('文件不存在')
  const allowed = may.split(',')
  // Starts with everything forbidden, so a new rule replaces earlier rights instead of adding to
  // them. Names that aren't in USES have no effect.
  const rights = { ...all(false) }
  for (const use of USES) if (allowed.includes(use)) rights[use] = '1'
  setRights(found.attachCode, rights, name ? (who(name)?.id ?? refuse(`没有名为 ${name} 的账号`)) : '')
})

/**
 * The keys are values for the control's `may`; the empty one matches no action and so forbids
 * everything.
 */
const WAYS = { '': '什么都不能做', previewSet: '只能查看', [USES.join()]: '全部可以' }

panel(
  '沟通文件',
  () => {
    // Only the last thirty file messages, the latest on top.
    const files = messages
      .filter((one) => one.messageType === msgType.file && !!one.attachment?.url)
      .slice(-30)
      .reverse()
    const options = files.map(({ attachment }) => {
      const { url, name, ext } = attachment!
      return [url!, `${name}${ext}`] as const
    })
    return `<form data-name="rights">${choice('文件', 'file', options)}${choice('权限', 'may', Object.entries(WAYS))}
      <input name="who" placeholder="谁（空：所有人）" autocomplete="off"><button class="strong">设置</button></form>`
  },
  '发送文件的人总是可以使用自己的文件。',
)
