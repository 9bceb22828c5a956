import type { Card } from '@/api/records/card'
import { cusMsgType } from '@/lib/im/message'
import type { Look } from '../looks'
import MessageBidCard from './MessageBidCard.vue'
import MessageForward from './MessageForward.vue'
import MessageInvita from './MessageInvita.vue'
import MessageMeeting from './MessageMeeting.vue'
import MessageNotice from './MessageNotice.vue'
import MessageOrder from './MessageOrder.vue'
import MessageProcessCard from './MessageProcessCard.vue'
import MessageReply from './MessageReply.vue'
import MessageRichTextCard from './MessageRichTextCard.vue'
import MessageServiceEvaluate from './MessageServiceEvaluate.vue'
import MessageShareKnowledgeCard from './MessageShareKnowledgeCard.vue'
import MessageUniversalCard from './MessageUniversalCard.vue'
import MessageUniversalCardMultiBtn from './MessageUniversalCardMultiBtn.vue'

/** How each card is drawn; one that isn't here shows nothing. */
export const cardLooks: Partial<Record<Card['type'], Look>> = {
  [cusMsgType.forwardMsg]: { is: MessageForward, stands: 'card' },
  [cusMsgType.quoteMsg]: { is: MessageReply, stands: 'bubble' },
  [cusMsgType.noticeMsg]: { is: MessageNotice, stands: 'bubble' },
  [cusMsgType.meetingMsg]: { is: MessageMeeting, stands: 'card' },
  [cusMsgType.orderInfoMsg]: { is: MessageOrder, stands: 'card' },
  [cusMsgType.universalCardMsg]: { is: MessageUniversalCard, stands: 'card' },
  [cusMsgType.universalCardShareKnowledgeMsg]: { is: MessageShareKnowledgeCard, stands: 'card' },
  [cusMsgType.universalCardWithOrderMsg]: { is: MessageUniversalCard, stands: 'card' },
  [cusMsgType.bidCardMsg]: { is: MessageBidCard, stands: 'card' },
  [cusMsgType.forwardNotesMsg]: { is: MessageUniversalCard, stands: 'card' },
  [cusMsgType.serviceEvaluateMsg]: { is: MessageServiceEvaluate, stands: 'card' },
  [cusMsgType.processCardMsg]: { is: MessageProcessCard, stands: 'card' },
  [cusMsgType.universalCardMultiBtnMsg]: { is: MessageUniversalCardMultiBtn, stands: 'card' },
  [cusMsgType.inviteMemberMsg]: { is: MessageInvita, stands: 'tip' },
  [cusMsgType.richTextCardMsg]: { is: MessageRichTextCard, stands: 'card' },
}
