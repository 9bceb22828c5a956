import { INVITATION, type Cards } from '@/api/records/card'
import { imInfo, qx_sendCustomMessage } from '@/features/im'
import { cusMsgType, sessionType } from '@/lib/im/message'
import { session } from '@/session'

/** The notices in a team's chat about invited people. */
type Invitation = Omit<Cards['inviteMemberMsg'], 'type'>

/** The user, in the form that the card needs. */
export const me = () => ({ account: imInfo.account, name: session.user.name })

/**
 * Sends such a notice in the background. The invitation itself doesn't depend on it, and the chat marks a failed one.
 */
export function tellInvitation(teamId: string, told: Invitation): void {
  const quiet = { lastMessageUpdateEnabled: false, unreadEnabled: false }
  qx_sendCustomMessage(
    '[通知消息]',
    { type: cusMsgType.inviteMemberMsg, ...told },
    teamId,
    sessionType.group,
    told.inviteType === INVITATION.added ? {} : quiet,
  ).catch((error) => console.warn('The card of an invitation was not sent', error))
}
