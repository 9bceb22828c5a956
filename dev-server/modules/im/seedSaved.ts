/*
 * Goes through the chat between two users and saves the first message of each kind as a favourite
 * of one of them. Files and pictures go into a new group, other kinds are saved with an empty
 * group id.
 */
import { HOUR } from '../../../src/lib/time'
import type { Card } from '../../../src/api/records/card'
import { cardOf, isRecalled, msgType } from '../../../src/lib/im/message'
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { messagesFor } from './model'
import { addGroup, groupsOf, saveFor } from './saved'

/** One message of each kind among the favourites of 13900000001, in two groups. */
seed('imFavourites', ['im'], () => {
  groupsOf('im01')
  const { id: groupId } = addGroup('im01', '施工资料')
  const seen = new Set<string>()
  const chat = messagesFor('im01', { kind: 1, target: 'im00' }).filter((one) => !isRecalled(one))
  chat.forEach((message, index) => {
    // The type of the card is part of the key, so different custom cards count as different kinds.
    const kind = `${message.messageType} ${cardOf<Card>(message)?.type ?? ''}`
    if (seen.has(kind) || message.messageType === msgType.notification) return
    seen.add(kind)
    const isFile = message.messageType === msgType.file || message.messageType === msgType.image
    // Later messages are saved later: of ten, the first was saved ten hours ago and the last one
    // hour ago.
    at(now() - (chat.length - index) * HOUR, () =>
      saveFor('im01', { messages: [message.id], groupId: isFile ? groupId : '' }),
    )
  })
})
