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

/** The component of each kind of card. Other cards are not shown. */
export const cardLooks: Partial<Record<Card['type'], Look>> = {
  [cusMsgType.forwardMsg]: { component: MessageForward, layout: 'card' },
  [cusMsgType.quoteMsg]: { component: MessageReply, layout: 'bubble' },
  [cusMsgType.noticeMsg]: { component: MessageNotice, layout: 'bubble' },
  [cusMsgType.meetingMsg]: { component: MessageMeeting, layout: 'card' },
  [cusMsgType.orderInfoMsg]: { component: MessageOrder, layout: 'card' },
  [cusMsgType.universalCardMsg]: { component: MessageUniversalCard, layout: 'card' },
  [cusMsgType.universalCardShareKnowledgeMsg]: { component: MessageShareKnowledgeCard, layout: 'card' },
  [cusMsgType.universalCardWithOrderMsg]: { component: MessageUniversalCard, layout: 'card' },
  [cusMsgType.bidCardMsg]: { component: MessageBidCard, layout: 'card' },
  [cusMsgType.forwardNotesMsg]: { component: MessageUniversalCard, layout: 'card' },
  [cusMsgType.serviceEvaluateMsg]: { component: MessageServiceEvaluate, layout: 'card' },
  [cusMsgType.processCardMsg]: { component: MessageProcessCard, layout: 'card' },
  [cusMsgType.universalCardMultiBtnMsg]: { component: MessageUniversalCardMultiBtn, layout: 'card' },
  [cusMsgType.inviteMemberMsg]: { component: MessageInvita, layout: 'tip' },
  [cusMsgType.richTextCardMsg]: { component: MessageRichTextCard, layout: 'card' },
}
