import { listening, tell } from './socket'
import { caller, type Change } from './store'
import { users } from './who'

/**
 * Functions that answer the keys of the records to which a text in a record leads: for a work order's code that of
 * its order.
 */
export const leadsTo: ((text: string) => (string | undefined)[])[] = []
/** Functions that answer the ids of the people whom the record with this key concerns. */
export const concerned: ((key: string) => string[])[] = []

/** The maximum length of ids and codes. */
const LONGEST = 40
const DEPTH = 3

function collect(value: unknown, into: Set<string>, depth = DEPTH): void {
  if (typeof value === 'string') {
    if (value && value.length <= LONGEST) into.add(value)
  } else if (value && typeof value === 'object' && depth)
    for (const part of Object.values(value)) collect(part, into, depth - 1)
}

/**
 * Tells the phones of everybody concerned which records a call has changed, so that open pages are refreshed. People
 * named in a record are concerned, also those who were removed from it; the caller isn't told.
 */
export function tellNews(changes: Change[]): void {
  const open = listening()
  open.delete(caller()!)
  if (!changes.length || !open.size) return
  const texts = new Set<string>()
  const keys = new Set<string>()
  for (const { id, before, now } of changes) {
    keys.add(id)
    texts.add(id)
    collect(before, texts)
    collect(now, texts)
  }
  for (const text of texts) for (const find of leadsTo) for (const key of find(text)) if (key) keys.add(key)
  for (const key of keys) for (const find of concerned) for (const id of find(key)) texts.add(id)
  for (const id of open) {
    const { userAccount, domainAccount, imAccount } = users.get(id) ?? {}
    if ([id, userAccount, domainAccount, imAccount].some((name) => name && texts.has(name)))
      tell(id, 'changed', [...keys])
  }
}
