/** The query of the page that shows web pages. */
export interface WebQuery {
  /** The name of one of the maker's own pages, or the purpose of the address in `url`. */
  type?: string
  url?: string
  /** The id of the task, for 内部任务详情. */
  id?: string
  logisticUrl?: string
}

/** The query of the assistant's page. */
export interface AiQuery {
  /** "AI问答"; otherwise the page shows `url`. */
  type?: string
  url?: string
  /** "aiMessageDetail": shows the forwarded answer `messageId`. */
  jumpUrl?: string
  messageId?: string
  /**
   * The page that opened it: 2 workbench, 3 service order, 4 work order, 5 chat, 7 community, 10 a merged record of a
   * chat.
   */
  fromType?: string
  title?: string
  projectNo?: string
  /** The chat messages to summarise. */
  extDic?: { messageIds: string[]; chatTitle?: string }
  recordParams?: unknown
  content?: string
}

/** The query of the mall's page. */
export interface MallQuery {
  /** "辅材商城" belongs to a partner and needs `url`; "服务商城" is the maker's own. */
  type?: string
  url?: string
  /** The code of an order in the maker's mall. */
  orderCode?: string
}

/** A message from a web page to the app. */
export interface WebMessage {
  type?: string
  action?: string
  videoType?: string
  frontColor?: string
  backgroundColor?: string
  [field: string]: unknown
}

declare module '@/platform/pages' {
  interface PageQueries {
    'pages/page/webView/webView': WebQuery
    'pages/page/webView/AIWebView': AiQuery
    'pages/page/webView/materialWebview': MallQuery
    'pages/page/webView/webViews': { type?: string }
  }

  interface ChannelMessages {
    /** For the page that shows a web page. */
    zrwebview: { url: string; title: string }
  }
}
