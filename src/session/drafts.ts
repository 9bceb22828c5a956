import { reactive, watch } from 'vue'
import { newRequestId } from '@/api/request'
import { now } from '@/lib/time'
import { storage } from '@/platform/storage'
import { session } from './user'

interface Kept {
  content: object
  /** Since the first try to send it as it stands. */
  requestId?: string
  time: number
}

export interface Draft<T extends object> {
  /** What the fields of the page show and change. Every change is kept. */
  readonly content: T
  /** The user had entered something here before. */
  readonly found: boolean
  /**
   * Goes with every try to send the content: the server does it once, also when the answer got lost and the app
   * was started anew. Another content gets another id, or the server would take the old one for it.
   */
  readonly requestId: string
  /** The server has taken it. */
  done(): void
}

const beginning = 'draft '
const oldest = 90 * 86_400_000
const most = 50

/**
 * What a user enters, kept for his account until the server has taken it: back key, reload and restart lose no
 * word. `kind` and `of` say what it is and of which work order; `blank` is what a new one holds.
 *
 *     const log = useDraft('workLog', workOrderCode, { remark: '', photos: [] as string[] })
 *     const { ok } = await saveLog(log.content, { requestId: log.requestId })
 *     if (ok) log.done()
 */
export function useDraft<T extends object>(kind: string, of: string, blank: T): Draft<T> {
  const key = `${beginning}${session.user.id} ${kind} ${of}`
  const asBlank = JSON.stringify(blank)
  const kept = storage.get<Kept>(key)
  const content = reactive({ ...blank, ...kept?.content }) as T
  let requestId = kept?.requestId

  const isBlank = () => JSON.stringify(content) === asBlank
  const keep = () => storage.set(key, { content, requestId, time: now() } satisfies Kept)
  const forget = () => {
    requestId = undefined
    storage.remove(key)
  }
  const found = !isBlank()
  watch(
    content,
    () => {
      requestId = undefined
      if (isBlank()) forget()
      else keep()
    },
    { flush: 'sync' },
  )

  return {
    content,
    found,
    get requestId() {
      if (!requestId) {
        requestId = newRequestId()
        keep()
      }
      return requestId
    },
    done: forget,
  }
}

/**
 * Drafts of orders that others have finished are nobody's any more. Only where many have gathered: a phone whose
 * clock was wrong for a while has drafts that look old and aren't.
 */
export function clearOldDrafts(): void {
  const timeOf = (key: string) => storage.get<Kept>(key)?.time ?? 0
  const drafts = storage.keys().filter((key) => key.startsWith(beginning))
  for (const key of drafts.sort((a, b) => timeOf(b) - timeOf(a)).slice(most))
    if (now() - timeOf(key) > oldest) storage.remove(key)
}
