import { tell } from '../notices/messages'

/** Tells a user about his money, by a message and a notice. */
export const tellOfMoney = (userId: string, title: string, content: string): void =>
  tell(userId, { title, content, push: { noticeType: 24 } })
