import { reactive, watch } from 'vue'
import type { Reply } from '@/api/endpoint'
import { newRequestId } from '@/api/request'
import { date, now } from '@/lib/time'
import { confirmBox, hideLoading } from '@/platform/feedback'
import { saved, storage } from '@/platform/storage'
import { session } from './user'

/** What was sent and isn't answered yet. */
interface Tries {
  id: string
  since: number
  /** The content as each try sent it, the same only once. */
  sent: string[]
}

interface Kept {
  content: object
  tries?: Tries
  time: number
}

export interface Draft<T extends object> {
  /** What the fields of the page show and change. Every change is kept. */
  readonly content: T
  /** The user had entered something here before. */
  readonly found: boolean
  /**
   * Sends what was entered, under one id until it is answered, whatever the user changes meanwhile: so the server
   * does it once, also when an answer got lost and the app was started anew. Where an earlier try had arrived, with
   * other words, the user reads that those stand, and `content` is again what they said.
   */
  send<Answer>(call: (options: { requestId: string }) => Promise<Reply<Answer>>): Promise<Reply<Answer>>
  /** The server has taken it all. */
  done(): void
}

const beginning = 'draft '
const oldest = 90 * 86_400_000
const most = 50

const dayOf = (time: number) => date(time, 'yyyy-MM-dd')
/** Short of a night it is still the same day's work. */
const isAnotherDay = (time: number) => dayOf(time) !== dayOf(now()) && Math.abs(now() - time) > 6 * 3_600_000

/**
 * What a user enters, kept for his account until the server has taken it: back key, reload and restart lose no
 * word. `kind` and `of` say what it is and of which work order; `blank` is what a new one holds. `daily`: each day
 * has one of its own, so what is sent on the next day is another one.
 *
 *     const log = useDraft('workLog', workOrderCode, { remark: '', photos: [] as string[] })
 *     const { ok } = await log.send((options) => saveLog(log.content, options))
 *     if (ok) log.done()
 */
export function useDraft<T extends object>(
  kind: string,
  of: string,
  blank: T,
  { daily = false } = {},
): Draft<T> {
  const key = `${beginning}${session.user.id} ${kind} ${of}`
  const asBlank = JSON.stringify(blank)
  const kept = storage.get<Kept>(key)
  const content = reactive({ ...blank, ...kept?.content }) as T
  let tries = kept?.tries

  const isBlank = () => JSON.stringify(content) === asBlank
  function keep() {
    if (isBlank() && !tries) storage.remove(key)
    else storage.set(key, { content, tries, time: now() } satisfies Kept)
  }
  const found = !isBlank()
  watch(content, keep, { flush: 'sync' })

  async function send<Answer>(call: (options: { requestId: string }) => Promise<Reply<Answer>>) {
    if (!tries || (daily && isAnotherDay(tries.since))) tries = { id: newRequestId(), since: now(), sent: [] }
    const { id, sent } = tries
    const text = JSON.stringify(content)
    if (!sent.includes(text)) sent.push(text)
    keep()
    // Were it sent first, a kill could leave a phone that knows nothing of it. A full disk holds nobody up.
    await saved().catch(() => {})
    const requestId = `${id}.${sent.indexOf(text)}`
    const reply = await call({ requestId })
    if (!reply.ok) return reply
    const stands = reply.repeats && reply.repeats !== requestId && sent[Number(reply.repeats.split('.')[1])]
    if (stands) {
      Object.assign(content, JSON.parse(stands))
      hideLoading()
      await confirmBox({
        title: '先前已提交成功',
        content: firstStand,
        confirmText: '知道了',
        showCancel: false,
      })
    }
    tries = undefined
    keep()
    return reply
  }

  function done() {
    tries = undefined
    storage.remove(key)
  }
  return { content, found, send, done }
}

const firstStand = '第一次提交其实已经送达，只是没有收到回复。现在以那一次的内容为准，之后的修改没有提交。'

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
