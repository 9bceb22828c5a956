import { tell } from '../notices/messages'

/** What became of somebody's money: it stands in his message centre, and rings. */
export const tellOfMoney = (userId: string, title: string, content: string): void =>
  tell(userId, { title, content, push: { noticeType: 24 } })
