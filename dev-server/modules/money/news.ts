import { isSeeding } from '../../scenarios'
import { tell } from '../notices/messages'

/** What became of somebody's money: it stands in his message centre, and rings. */
export function tellOfMoney(userId: string, title: string, content: string): void {
  if (!isSeeding()) tell(userId, { title, content, push: { noticeType: 24 } })
}
