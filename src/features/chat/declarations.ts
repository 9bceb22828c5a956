export {}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/im/pages/chat/index': {
      /** The conversation's id. */
      sessionId: string
      title?: string
      /** The order that it is about, to be sent by a tap. */
      orderCode?: string
      /** Opens it at this message, by its server id and time. */
      messageId?: string
      msgSendTime?: string
    }
  }
}
