import type { Message } from '@/api/records/im'

declare module '@/platform/pages' {
  interface PageQueries {
    /** Anybody's card, by one of his accounts. */
    'pages/page/im/pages/addressbook/IMPersonalData': {
      projectManagerDomainName?: string
      orderCode?: string
    }
    /** `from` "home": another app shared it. `sessionId` isn't offered. */
    'pages/page/im/pages/chat/forwardMessage': { from?: string; sessionId?: string }
  }
  interface ChannelMessages {
    /** What is to be forwarded: one by one (1, or without a `type`), or as one record (2). */
    forwardMessageDatas: { messages: Message[]; type?: 1 | 2 }
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A team was made to forward something to. */
    forwardNewCrateChat: { conversationId: string; name: string; type: '2'; id: string }
  }
}
