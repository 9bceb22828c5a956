/** The page size of a chat's history, after the first page of `FIRST_PAGE` messages. */
export const HISTORY_LIMIT = 50
export const FIRST_PAGE = 20
/** The prefix of a message element's id; the message's client id follows. */
export const MSG_ID_FLAG = 'message-item-'
/** The text in square brackets for a quoted or forwarded message without words, by its kind. */
export const REPLY_MSG_TYPE_MAP: Partial<Record<number, string>> = {
  1: '图片',
  2: '语音',
  3: '视频',
  6: '文件',
}
/** Forwards messages one by one, or merged into one record. */
export const forwardType = { item: 1, merge: 2 } as const

/** The kinds of approval that a process card reports. */
export const PROCESS_TYPES = {
  1: { name: '预算决策', class: 'tag-blue', color: '#1E6EE6' },
  2: { name: '报价审批', class: 'tag-orange', color: '#FF814C' },
  3: { name: '毛利率偏差', class: 'tag-red', color: '#EF2B3A' },
  4: { name: '变更', class: 'tag-purple', color: '#7565EA' },
} as const
