import type { Attachment } from '@/api/records/im'
import { notificationType } from '@/lib/im/message'

/** A change of a team as one line: the people it is about, and the text that follows their names. */
export interface TeamNews {
  /** Their accounts; "sender" means the person who did it; undefined if the text names nobody. */
  about?: string[] | 'sender'
  text: string
}

const aboutMembers: Partial<Record<number, string>> = {
  [notificationType.addTeamMembers]: '加入群组',
  [notificationType.teamKick]: '被移出群组',
  [notificationType.addTeamManagers]: '被任命为管理员',
  [notificationType.removeTeamManagers]: '被移除管理员',
  [notificationType.transferTeam]: '成为新群主',
}

/** Undefined for changes that the chat doesn't show. */
export function teamNews({ type, targetIds = [], updatedTeamInfo }: Attachment = {}): TeamNews | undefined {
  if (type === notificationType.teamUpdateInfo) return changes(updatedTeamInfo ?? {})
  const text = type !== undefined && aboutMembers[type]
  return text ? { about: targetIds, text } : undefined
}

const whoMay = (value: unknown) => (String(value) === '1' ? '所有人' : '群主和管理员')

function changes(info: Record<string, unknown>): TeamNews | undefined {
  const { avatar, name, intro, inviteMode, updateInfoMode, joinMode, announcement, serverExtension } = info
  if (avatar !== undefined) return undefined
  if (joinMode !== undefined)
    return {
      text: String(joinMode) === '1' ? '该群已开启“进群验证”，新人进群需管理员确认' : '该群已关闭“进群验证”',
    }
  const parts = [
    name !== undefined && `更新群名称为“${name}”`,
    intro !== undefined && intro !== 'no content' && '更新了群介绍',
    inviteMode !== undefined && `更新了群权限“邀请他人权限”为“${whoMay(inviteMode)}”`,
    updateInfoMode !== undefined && `更新了群权限“群资料修改权限”为“${whoMay(updateInfoMode)}”`,
    announcement !== undefined && '更新了群公告',
    serverExtension !== undefined && '更新了群信息',
  ].filter(Boolean)
  return parts.length ? { about: 'sender', text: parts.join('、') } : undefined
}
