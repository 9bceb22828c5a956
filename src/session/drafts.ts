import { reactive, watch } from 'vue'
import type { Reply } from '@/api/endpoint'
import { newRequestId } from '@/api/request'
import { holdNews } from '@/lib/news'
import { DAY, HOUR, date, now } from '@/lib/time'
import { confirmBox, hideLoading, showModal } from '@/platform/feedback'
import { saved, storage } from '@/platform/storage'
import { session } from './user'

/** What was sent and isn't answered yet. */
interface Tries {
  id: string
  since: number
  /** The content as each try sent it, the same only once. */
  sent: string[]
  /** The server has said no to all of them. */
  refused?: boolean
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
  /** A try has no answer yet: it may have arrived. */
  readonly waits: boolean
  /** What went out with such tries. */
  readonly tried: T[]
  /**
   * Sends what was entered, under one id until it is answered, whatever the user changes meanwhile: so the server
   * does it once, also when an answer got lost and the app was started anew. Where an earlier try had arrived, with
   * other words, `stands` says what becomes of the later ones; if they aren't sent, `content` is again what the server
   * has, and the user reads so.
   */
  send<Answer>(call: (options: { requestId: string }) => Promise<Reply<Answer>>): Promise<Reply<Answer>>
  /** The server has taken it all. */
  done(): void
}

interface Rules {
  /** Each day has one of its own, so what is written on the next day is another one. */
  daily?: boolean
  /**
   * There is only one of them: what arrived first, or what was sent last. Else there can be several, and what the user
   * has changed after a try that had arrived can go as another one, if he wants that.
   */
  stands?: 'first' | 'last'
  /**
   * The record that it is about. Once that has come anew, a try without an answer isn't waited for any more: either it
   * never arrived, or somebody has undone or sent back what came of it, and the next one is another.
   */
  known?: () => unknown
  /** What others have changed joins it, and may come while somebody writes, unless a try has no answer yet. */
  merges?: boolean
}

const beginning = 'draft '
const oldest = 90 * DAY
const most = 50

const keyOf = (kind: string, of: string) => `${beginning}${session.user.id} ${kind} ${of}`

/** Another page sees that the server has it all, though the answer got lost. */
export const dropDraft = (kind: string, of: string): void => storage.remove(keyOf(kind, of))

const isEmpty = (value: unknown) => !value || (typeof value === 'object' && !Object.keys(value).length)
/** This phone keeps something that somebody has entered. */
export const hasDraft = (kind: string, of: string): boolean =>
  !Object.values(storage.get<Kept>(keyOf(kind, of))?.content ?? {}).every(isEmpty)

/** What a former version of the app has kept, for whatever has taken its place: it is there once. */
export function takeDraft<T extends object>(kind: string, of: string): T | undefined {
  const content = hasDraft(kind, of) ? storage.get<Kept>(keyOf(kind, of))!.content : undefined
  dropDraft(kind, of)
  return content as T | undefined
}

const dayOf = (time: number) => date(time, 'yyyy-MM-dd')
/** Short of a night it is still the same day's work. */
const isAnotherDay = (time: number) => dayOf(time) !== dayOf(now()) && Math.abs(now() - time) > 6 * HOUR

/**
 * What a user enters, kept for his account until the server has taken it: back key, reload and restart lose no
 * word. `kind` and `of` say what it is and of which work order; `blank` is what a new one holds.
 *
 *     const log = useDraft('workLog', workOrderCode, { remark: '', photos: [] as string[] })
 *     const { ok } = await log.send((options) => saveLog(log.content, options))
 *     if (ok) log.done()
 */
export function useDraft<T extends object>(
  kind: string,
  of: string,
  blank: T,
  { daily, stands, known, merges }: Rules = {},
): Draft<T> {
  const key = keyOf(kind, of)
  const asBlank = JSON.stringify(blank)
  const kept = storage.get<Kept>(key)
  const content = reactive({ ...blank, ...kept?.content }) as T
  let tries = kept?.tries
  let before: unknown

  const isBlank = () => JSON.stringify(content) === asBlank
  function keep() {
    if (isBlank() && !tries) storage.remove(key)
    else storage.set(key, { content, tries, time: now() } satisfies Kept)
  }
  const found = !isBlank()
  watch(content, keep, { flush: 'sync' })
  holdNews(() => (tries && !tries.refused) || (!merges && !isBlank()))

  async function send<Answer>(call: (options: { requestId: string }) => Promise<Reply<Answer>>) {
    const record = known?.()
    if (record !== before) tries = undefined
    before = record
    const text = JSON.stringify(content)
    // The same words may be the former day's, tried again; others are this day's.
    const late = !!daily && !!tries && isAnotherDay(tries.since)
    if (!tries || (late && !tries.sent.includes(text))) tries = { id: newRequestId(), since: now(), sent: [] }
    const { id, sent, since } = tries
    if (!sent.includes(text)) sent.push(text)
    tries.refused = false
    keep()
    // Were it sent first, a kill could leave a phone that knows nothing of it. A full disk holds nobody up.
    await saved().catch(() => {})
    const requestId = `${id}.${sent.indexOf(text)}`
    const reply = await call({ requestId })
    if (!reply.ok) {
      tries.refused = true
      keep()
      return reply
    }
    const first = reply.repeats && sent[Number(reply.repeats.split('.')[1])]
    const changed = reply.repeats !== requestId
    const goesAgain = () => (changed ? stands === 'last' || wantsAnother(stands) : late && wantsToday(since))
    if (first && (await goesAgain())) {
      tries = undefined
      return send(call)
    }
    if (first) Object.assign(content, JSON.parse(first))
    tries = undefined
    keep()
    return reply
  }

  function done() {
    tries = undefined
    storage.remove(key)
  }
  return {
    content,
    found,
    get waits() {
      return !!tries && !tries.refused
    },
    get tried() {
      return (this.waits ? tries!.sent : []).map((text) => JSON.parse(text) as T)
    },
    send,
    done,
  }
}

/** Tells that an earlier try had arrived, and asks whether the changes since are to go as another one. */
async function wantsAnother(stands?: 'first'): Promise<boolean> {
  hideLoading()
  const title = '先前已提交成功'
  const content = '第一次提交其实已经送达，只是没有收到回复。现在以那一次的内容为准，之后的修改没有提交。'
  const confirmText = '知道了'
  if (stands) {
    await confirmBox({ title, content, confirmText, showCancel: false })
    return false
  }
  const more = `${content}需要的话，可以把它们另外提交一份。`
  const { cancel, left } = await showModal({ title, content: more, confirmText, cancelText: '另外提交' })
  return cancel && !left
}

/** Tells that it had arrived on a former day, and asks whether it is to be this day's, too. */
async function wantsToday(since: number): Promise<boolean> {
  hideLoading()
  const { confirm } = await confirmBox({
    title: '先前已提交成功',
    content: `同样的内容在${date(since, 'M月d日')}已经送达，只是没有收到回复。要作为今天的再提交一份吗？`,
    cancelText: '不用了',
    confirmText: '再提交一份',
  })
  return confirm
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
