import { effectScope, markRaw, onScopeDispose, ref, toRaw, watch, type Ref } from 'vue'
import type { Reply } from '@/api/endpoint'
import type { Load } from '@/lib/load'
import { holds, merge, same, type MergeRules } from '@/lib/merge'
import { holdNews } from '@/lib/news'
import { showOnlyText } from '@/platform/feedback'
import { files } from '@/platform/files'
import { onFront } from '@/platform/pages'
import { useDisputes, type DisputeRules } from './disputes'
import { useDraft, type Draft } from './drafts'

export { hasDraft } from './drafts'

/**
 * The `code` of an answer when nothing was sent, because there are merge conflicts that the user has to look at
 * first.
 */
export const LOOK_FIRST = 'look first'

export interface SharedRules<T> extends DisputeRules, Omit<MergeRules, 'both' | 'kept'> {
  /**
   * Corrects what depends on other answers, such as which questions show. It runs on the merged content and on the
   * server's state.
   */
  settle?: (joined: T, newest: T) => void
  /** As for `useDraft`, for what can be submitted only once. */
  known?: () => unknown
}

export interface Shared<T> {
  /** The form's content, to bind fields to. It is undefined until `newest` answers something. */
  readonly content: T
  /** Whether the content has changes that the server doesn't have. */
  readonly isChanged: boolean
  /** The merge conflicts, in words, until the form is saved. */
  readonly disputes: string[]
  /**
   * Hands the current `content` to `call`, with one idempotency key until it is answered. `as` names what is done
   * with it, where that can be more than one thing. What `call` takes out of it stays unsent. While there are
   * conflicts that the user hasn't read, he is shown these, and nothing is sent; his next tap sends.
   */
  send<Answer>(
    call: (content: T, options: { requestId: string }) => Promise<Reply<Answer>>,
    as?: string | number,
  ): Promise<Reply<Answer>>
  /** Discards all changes that the server doesn't have. */
  giveUp(): void
}

/** Reloads before a form is sent. If that fails, it answers false, and the user reads why. */
export async function isNewest(load: Pick<Load<unknown>, 'load' | 'error'>): Promise<boolean> {
  await load.load()
  if (load.error) showOnlyText(`${load.error.replace(/[!！。]$/, '')}，内容已保存在手机`, 3)
  return !load.error
}

interface Kept {
  /** The server's state that the changes started from, and the content, both as JSON. */
  was: string
  is: string
  /** The merge conflicts that the user hasn't settled. */
  open: string[]
}
/**
 * The draft's content: `kept` is null when the server has everything. Both are in one record, so that a change is one
 * write.
 */
const BLANK = { kept: null as Kept | null, as: '' as string | number }

/**
 * How long after a save a colleague's can still undo it, in milliseconds: his phone had loaded the state before it, and
 * this one learns of that a moment later.
 */
const OVERLAP = 8_000

/** What the steps of a shared form work on. */
interface Form<T> {
  content: Ref<T | undefined>
  rules: SharedRules<T>
  disputes: ReturnType<typeof useDisputes>
  /** The user's changes, as the phone keeps them. */
  draft: Draft<typeof BLANK>
  /** The server's state at the last merge, from which the user's changes start. */
  was?: T
  /** The server's newest state as JSON; empty when the last save has changed it. */
  known: string
  /** A new state of the server already has what is being sent, though that isn't answered yet. */
  hasArrived: boolean
  /** The last save, with the server's state before it. */
  last?: { before: T; sent: T; time: number }
  autosave: Autosave
}

/**
 * Binds a form that several people fill in, with a three-way merge. `newest` answers the server's state; when it
 * changes, it is merged into the content at once, so that what only one person has changed is kept. The user's
 * changes are autosaved on this phone until the server has them.
 *
 *     const form = useShared('classicEntries', code, () => step.data && entriesIn(step.data.content))
 *     if (await isNewest(step)) await form.send((entries, options) => taskSave(wholeOf(entries), options))
 */
export function useShared<T extends object>(
  kind: string,
  of: string,
  newest: () => T | undefined | null | false,
  rules: SharedRules<T> = {},
): Shared<T> {
  // It ends after the form, which keeps the last changes when it ends.
  const saving = effectScope(true)
  const draft = saving.run(() => useDraft(kind, of, BLANK, { stands: 'last', known: rules.known }))!
  // Changes by others are merged, and may come while somebody writes, unless an attempt has no answer yet.
  holdNews(() => draft.waits)
  const content = ref<T>() as Ref<T | undefined>
  const isChanged = ref(false)
  const disputes = useDisputes(() => content.value, rules, draft.content.kept?.open ?? [])

  /** The state from which the kept changes start, as JSON; it is written only once for many changes. */
  let start: { of?: T; text: string } = { text: '' }
  const autosave = useAutosave(content, (text) => {
    isChanged.value = !same(form.was, toRaw(content.value))
    if (isChanged.value && start.of !== form.was) start = { of: form.was, text: JSON.stringify(form.was) }
    draft.content.kept = isChanged.value
      ? markRaw({ was: start.text, is: text, open: disputes.untold() })
      : null
  })
  onScopeDispose(() => saving.stop())

  const form: Form<T> = { content, rules, disputes, draft, known: '', hasArrived: false, autosave }
  watch(newest, (found) => found && mergeNewest(form, found), { immediate: true, flush: 'sync' })

  return {
    get content() {
      return content.value as T
    },
    get isChanged() {
      return isChanged.value
    },
    get disputes() {
      return disputes.words()
    },
    send: (call, as) => send(form, call, as),
    giveUp() {
      if (!form.was) return
      autosave.pause()
      content.value = JSON.parse(JSON.stringify(form.was)) as T
      disputes.clear()
      autosave.now()
    },
  }
}

// ---- Autosave ----

interface Autosave {
  /** Saves at once, and goes on watching. */
  now: () => void
  /** Until the next `now`. */
  pause: () => void
}

const LONG = 5_000
const SOON = 300

/** Hands each state of the content to `save`, as JSON; the last one when the form ends or the phone is put away. */
function useAutosave<T>(content: Ref<T | undefined>, save: (text: string) => void): Autosave {
  let stop = () => {}
  let isOver = false
  let text = ''

  function now(): void {
    stop()
    if (!content.value) return
    text = JSON.stringify(toRaw(content.value))
    save(text)
    if (!isOver) listen()
  }
  /** Watches for changes. A long form is polled instead, since a deep watcher takes ten times as long there. */
  function listen(): void {
    if (text.length < LONG) {
      stop = watch(content, now, { deep: true, once: true, flush: 'sync' })
      return
    }
    const timer = setInterval(look, SOON)
    stop = () => clearInterval(timer)
  }
  const look = () => content.value && JSON.stringify(toRaw(content.value)) !== text && now()
  onFront(look)
  onScopeDispose(() => {
    isOver = true
    look()
    stop()
  })
  return { now, pause: () => stop() }
}

// ---- Merge ----

const sentOf = <T>({ kept }: typeof BLANK) => (kept ? (JSON.parse(kept.is) as T) : undefined)

/** Merges a new state of the server into the content. */
function mergeNewest<T extends object>(form: Form<T>, found: T): void {
  const { content, rules, disputes, draft, autosave } = form
  const given = JSON.stringify(found)
  if (given === form.known) return
  autosave.pause()
  const parsed = () => {
    const state = JSON.parse(given) as T
    rules.settle?.(state, state)
    return state
  }
  const theirs = parsed()
  if (!form.was) {
    const { kept } = draft.content
    form.was = kept ? (JSON.parse(kept.was) as T) : parsed()
    content.value = kept ? (JSON.parse(kept.is) as T) : parsed()
  }
  if (isUndone(form, parsed())) {
    form.was = form.last!.before
    form.last = undefined
    showOnlyText('同事同时保存，您刚才的修改没有保存上', 3)
  }
  const sent = draft.tried.map(sentOf<T>).findLast((one) => one && holds(form.was, one, theirs, rules))
  form.hasArrived ||= !!sent
  const joined = merge(sent ?? form.was, content.value!, theirs, { ...rules, ...disputes.heard })
  if (joined !== content.value) content.value = joined
  rules.settle?.(content.value, theirs)
  form.was = parsed()
  form.known = given
  autosave.now()
}

/** Whether nothing of the last save is left, since a colleague saved at the same moment without knowing it. */
function isUndone<T extends object>({ last, rules }: Form<T>, theirs: T): boolean {
  if (!last || performance.now() - last.time > OVERLAP) return false
  const before = JSON.parse(JSON.stringify(last.before)) as T
  rules.settle?.(before, before)
  return !same(last.before, last.sent) && same(merge(last.sent, before, theirs, rules), theirs)
}

// ---- Sending ----

async function send<T extends object, Answer>(
  form: Form<T>,
  call: (content: T, options: { requestId: string }) => Promise<Reply<Answer>>,
  as: string | number = '',
): Promise<Reply<Answer>> {
  const { content, disputes, draft, autosave } = form
  if (await disputes.tell()) return { ok: false, code: LOOK_FIRST } as Reply<Answer>
  autosave.now()
  // A retry of the same content keeps its key, though the server's state shows it already.
  const again = draft.tried.find(
    (one) => one.as === as && one.kept && same(sentOf(one), toRaw(content.value)),
  )
  Object.assign(draft.content, again ?? { as })
  const sent = JSON.parse(JSON.stringify(toRaw(content.value))) as T
  form.hasArrived = false
  try {
    const reply = await draft.send((options) => call(sent, options))
    if (!reply.ok) return reply
    // What was sent is the server's state now, unless a newer one has come meanwhile.
    if (!form.hasArrived) {
      form.last = form.was && { before: form.was, sent, time: performance.now() }
      form.was = sent
      form.known = ''
    }
    releaseFiles(sent, content.value)
    disputes.clear()
    return reply
  } finally {
    draft.content.as = ''
    autosave.now()
  }
}

interface PhoneFile {
  attachCode?: string
  path?: string
  requestId?: string
}
const anyFile = (value: unknown, found: (file: PhoneFile) => void): void => {
  if (typeof value !== 'object' || value === null) return
  if ('path' in value && 'attachCode' in value) found(value as never)
  else for (const part of Object.values(value)) anyFile(part, found)
}

/** Deletes the phone's own copies of the files that the server has. */
function releaseFiles(sent: unknown, content: unknown): void {
  const there = new Set<string>()
  anyFile(sent, ({ attachCode }) => attachCode && there.add(attachCode))
  anyFile(content, (file) => {
    if (!file.path || !there.has(file.attachCode ?? '')) return
    void files.remove(file.path)
    delete file.path
    delete file.requestId
  })
}
