import { INVITATION, type Cards } from '@/api/records/card'
import { imInfo, qx_sendCustomMessage } from '@/features/im'
import { cusMsgType, sessionType } from '@/lib/im/message'
import { session } from '@/session'

/** Who came into a team, or is to come, as its chat tells it. */
type Invitation = Omit<Cards['inviteMemberMsg'], 'type'>

/** The user as the card names him. */
export const me = () => ({ account: imInfo.account, name: session.user.name })

/** Nobody waits for it: who is in the team is so without the card, and one that failed stands in the chat. */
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
