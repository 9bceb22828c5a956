import { reactive, watch } from 'vue'
import type { Reply } from '@/api/endpoint'
import { newRequestId } from '@/api/request'
import { sayTime } from '@/lib/day'
import { holdNews } from '@/lib/news'
import { date } from '@/lib/date'
import { HOUR, isAnotherWorkday, now } from '@/lib/time'
import { confirmBox, hideLoading, showModal } from '@/platform/feedback'
import { saved, storage } from '@/platform/storage'
import { session } from './user'

/** The attempts to send a draft that got no answer. */
interface Tries {
  id: string
  since: number
  /** The content as each attempt sent it, without duplicates. */
  sent: string[]
  /** The server has refused all of them. */
  refused?: boolean
}

export interface Kept {
  content: object
  tries?: Tries
  time: number
}

export interface Draft<T extends object> {
  /** The form's content, to bind fields to. Every change is saved. */
  readonly content: T
  /** Whether an earlier visit had left a draft. */
  readonly found: boolean
  /** The user has entered nothing yet. */
  readonly blank: boolean
  /** An attempt got no answer: it may have arrived. */
  readonly waits: boolean
  /** The content of these attempts. */
  readonly tried: T[]
  /**
   * Sends the draft. All attempts share one idempotency key until one is answered, whatever the user changes
   * meanwhile: so the server does it only once, also when an answer got lost and the app was restarted. Where an
   * earlier attempt had arrived with other content, `stands` decides about the later changes; if they aren't sent,
   * `content` is again what the server has, and the user is told. What had arrived before the form was opened again may
   * have been returned, voided or refused since: then the user is asked whether to submit it once more.
   */
  send<Answer>(call: (options: { requestId: string }) => Promise<Reply<Answer>>): Promise<Reply<Answer>>
  /** Deletes the draft, since the server has it all. */
  done(): void
}

interface Rules {
  /** Each day has a draft of its own, so that what is written on the next day is another record. */
  daily?: boolean
  /**
   * There is only one such record: the first attempt that arrived counts, or the last one sent. Else there can be
   * several, and the user is asked whether his changes after an attempt that had arrived are to be sent as another
   * one.
   */
  stands?: 'first' | 'last'
  /**
   * The record that the draft is about. Once that has been loaded anew, an attempt without an answer isn't retried
   * under the old key: either it never arrived, or somebody has undone or returned it since.
   */
  known?: () => unknown
  /** Nobody can return, void or refuse the record: once an attempt has arrived, it stands. */
  lasts?: boolean
  /** Changes by others are merged into it, and may come while somebody writes, unless an attempt has no answer yet. */
  merges?: boolean
}

export const beginning = 'draft '

const keyOf = (kind: string, of: string) => `${beginning}${session.user.id} ${kind} ${of}`

/** Deletes a draft from another page, which sees that the server has it all though the answer got lost. */
export const dropDraft = (kind: string, of: string): void => storage.remove(keyOf(kind, of))

/** What this phone has of a draft, for another page. */
export const draftOf = <T extends object>(kind: string, of: string): Partial<T> =>
  storage.get<Kept>(keyOf(kind, of))?.content ?? {}

const isEmpty = (value: unknown) => !value || (typeof value === 'object' && !Object.keys(value).length)
/** Whether this phone has such a draft. */
export const hasDraft = (kind: string, of: string): boolean =>
  !Object.values(draftOf(kind, of)).every(isEmpty)

const textsOf = (content: object) =>
  Object.fromEntries(Object.entries(content).map(([field, value]) => [field, JSON.stringify(value)]))

/**
 * Autosaves what a user enters, for his account, until the server has taken it: back key, reload and restart lose
 * nothing. `kind` and `of` name the form and its work order; `blank` is the form's content before the user has entered
 * anything. Only what differs from it is kept. So fields that the order fills in follow the order, until the user
 * changes them; where it loads after the form, `blank` is a function, which answers new objects.
 *
 *     const log = useDraft('workLog', workOrderCode, { remark: '', photos: [] as string[] })
 *     const { ok } = await log.send((options) => saveLog(log.content, options))
 *     if (ok) log.done()
 */
export function useDraft<T extends object>(
  kind: string,
  of: string,
  blank: T | (() => T),
  { daily, stands, known, lasts = daily, merges }: Rules = {},
): Draft<T> {
  const key = keyOf(kind, of)
  const given = typeof blank === 'function' ? blank() : blank
  let texts = textsOf(given)
  const kept = storage.get<Kept>(key)
  const content = reactive({ ...given, ...kept?.content }) as T
  let tries = kept?.tries
  /** The attempts of an earlier visit to the form. */
  const earlier = tries?.id
  let before: unknown

  /** What the user has entered. */
  const own = () =>
    Object.fromEntries(
      Object.entries(content).filter(([field, value]) => JSON.stringify(value) !== texts[field]),
    )
  const isBlank = () => !Object.keys(own()).length
  let isDone = false
  function keep() {
    isDone = false
    if (isBlank() && !tries) storage.remove(key)
    else storage.set(key, { content: own(), tries, time: now() } satisfies Kept)
  }
  if (typeof blank === 'function')
    watch(
      blank,
      (newest) => {
        const mine = isDone ? {} : own()
        texts = textsOf(newest)
        Object.assign(content, newest, mine)
      },
      { flush: 'sync' },
    )
  const found = !isBlank()
  watch(content, keep, { flush: 'sync' })
  holdNews(() => (tries && !tries.refused) || (!merges && !isBlank()))

  async function send<Answer>(call: (options: { requestId: string }) => Promise<Reply<Answer>>) {
    const record = known?.()
    if (record !== before) tries = undefined
    before = record
    const text = JSON.stringify(content)
    // Unchanged content may be a retry of the former day's; changed content belongs to the present day.
    const late = !!daily && !!tries && isAnotherWorkday(tries.since)
    if (!tries || (late && !tries.sent.includes(text))) tries = { id: newRequestId(), since: now(), sent: [] }
    const { id, sent, since } = tries
    if (!sent.includes(text)) sent.push(text)
    tries.refused = false
    keep()
    // The attempt is saved before it is sent: else the phone would know nothing of it after a crash. A full disk
    // doesn't stop it.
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
    const mayBeUndone = !lasts && (id === earlier || now() - since > HOUR)
    const goesAgain = () => {
      if (stands === 'last') return changed || mayBeUndone
      if (mayBeUndone && (stands || !changed)) return wantsOnceMore(since, changed)
      return changed ? wantsAnother(stands) : late && wantsToday(since)
    }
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
    isDone = true
    tries = undefined
    storage.remove(key)
  }
  return {
    content,
    found,
    get blank() {
      return isBlank()
    },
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

/**
 * Tells the user that an earlier attempt had arrived, and asks whether his changes since are to be sent as another
 * record.
 */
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

/** Tells the user that his attempt of some time ago had arrived, and asks whether it has come to nothing since. */
async function wantsOnceMore(since: number, changed: boolean): Promise<boolean> {
  hideLoading()
  const { cancel, left } = await confirmBox({
    title: '先前已提交成功',
    content: `${changed ? '修改前' : '同样'}的内容在${sayTime(since)} 已经送达，只是没有收到回复。如果后来被退回、驳回或作废，请再提交一次。`,
    cancelText: '再提交一次',
    confirmText: '不用了',
  })
  return cancel && !left
}

/**
 * Tells the user that his attempt had arrived on a former day, and asks whether it is to be sent for the present day,
 * too.
 */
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
