/** What the page that shows web pages is given. */
export interface WebQuery {
  /** One of the maker's own pages by its name, or what for the address in `url` is. */
  type?: string
  url?: string
  /** The task, for 内部任务详情. */
  id?: string
  logisticUrl?: string
}

/** What the page of questions and answers is given. */
export interface AiQuery {
  /** "AI问答"; else the page shows `url`. */
  type?: string
  url?: string
  /** "aiMessageDetail": one answer, `messageId`, which somebody handed on. */
  jumpUrl?: string
  messageId?: string
  /** From where: 2 workbench, 3 service order, 4 work order, 5 chat, 7 community, 10 a merged record of a chat. */
  fromType?: string
  title?: string
  projectNo?: string
  /** The messages to sum up. */
  extDic?: { messageIds: string[]; chatTitle?: string }
  recordParams?: unknown
  content?: string
}

/** What the mall's page is given. */
export interface MallQuery {
  /** "辅材商城" is a partner's, whose address comes along; "服务商城" the maker's own. */
  type?: string
  url?: string
  /** An order in the maker's mall. */
  orderCode?: string
}

/** What a web page asks of the app. */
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
    /** To the page that shows a web page. */
    zrwebview: { url: string; title: string }
  }
}
