import { effectScope, markRaw, onScopeDispose, ref, toRaw, watch } from 'vue'
import type { Reply } from '@/api/endpoint'
import type { Load } from '@/lib/load'
import { holds, merge, same, type MergeRules } from '@/lib/merge'
import { holdNews } from '@/lib/news'
import { showOnlyText } from '@/platform/feedback'
import { files } from '@/platform/files'
import { onFront } from '@/platform/pages'
import { useDisputes, type DisputeRules } from './disputes'
import { useDraft } from './drafts'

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

const LONG = 5_000
const SOON = 300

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
  const content = ref<T>()
  const isChanged = ref(false)
  /** The server's state at the last merge, and the same as JSON. */
  let was: T | undefined
  let known = ''
  let wasText = ''
  /** A new state of the server already has what is being sent, though that isn't answered yet. */
  let hasArrived = false

  /** The last save, with the server's state before it. */
  let last: { before: T; sent: T; time: number } | undefined

  const disputes = useDisputes(() => content.value, rules, draft.content.kept?.open ?? [])

  // ---- Draft ----

  let stop = () => {}
  let isOver = false
  /** The content as it was last saved, as JSON. */
  let text = ''
  function keep(): void {
    stop()
    if (!content.value) return
    text = JSON.stringify(toRaw(content.value))
    isChanged.value = !same(was, toRaw(content.value))
    if (isChanged.value) {
      wasText ||= JSON.stringify(was)
      draft.content.kept = markRaw({ was: wasText, is: text, open: disputes.untold() })
    } else draft.content.kept = null
    if (!isOver) listen()
  }
  /** Watches for changes. A long form is polled instead, since a deep watcher takes ten times as long there. */
  function listen(): void {
    if (text.length < LONG) {
      stop = watch(content, keep, { deep: true, once: true, flush: 'sync' })
      return
    }
    const timer = setInterval(look, SOON)
    stop = () => clearInterval(timer)
  }
  const look = () => content.value && JSON.stringify(toRaw(content.value)) !== text && keep()
  onFront(look)
  onScopeDispose(() => {
    isOver = true
    look()
    stop()
    saving.stop()
  })

  // ---- Merge ----

  function parsed(text: string): T {
    const state = JSON.parse(text) as T
    rules.settle?.(state, state)
    return state
  }
  const sentOf = ({ kept }: typeof BLANK) => (kept ? (JSON.parse(kept.is) as T) : undefined)

  /** Whether nothing of the last save is left, since a colleague saved at the same moment without knowing it. */
  function isUndone(theirs: T): boolean {
    if (!last || performance.now() - last.time > OVERLAP) return false
    const { before, sent } = last
    return !same(before, sent) && same(merge(sent, parsed(JSON.stringify(before)), theirs, rules), theirs)
  }

  function take(found: T): void {
    const given = JSON.stringify(found)
    if (given === known) return
    stop()
    const theirs = parsed(given)
    if (!was) {
      const { kept } = draft.content
      was = kept ? (JSON.parse(kept.was) as T) : parsed(given)
      content.value = kept ? (JSON.parse(kept.is) as T) : parsed(given)
    }
    if (isUndone(parsed(given))) {
      was = last!.before
      last = undefined
      showOnlyText('同事同时保存，您刚才的修改没有保存上', 3)
    }
    const sent = draft.tried.map(sentOf).findLast((one) => one && holds(was, one, theirs, rules))
    hasArrived ||= !!sent
    const joined = merge(sent ?? was, content.value!, theirs, { ...rules, ...disputes.heard })
    if (joined !== content.value) content.value = joined
    rules.settle?.(content.value as T, theirs)
    was = parsed(given)
    known = given
    wasText = ''
    keep()
  }
  watch(newest, (found) => found && take(found), { immediate: true, flush: 'sync' })

  /** Releases the phone's own copies of files once the server has them. */
  function letGo(sent: T): void {
    const there = new Set<string>()
    anyFile(sent, ({ attachCode }) => attachCode && there.add(attachCode))
    anyFile(content.value, (file) => {
      if (!file.path || !there.has(file.attachCode ?? '')) return
      void files.remove(file.path)
      delete file.path
      delete file.requestId
    })
  }

  async function send<Answer>(
    call: (content: T, options: { requestId: string }) => Promise<Reply<Answer>>,
    as: string | number = '',
  ): Promise<Reply<Answer>> {
    if (await disputes.tell()) return { ok: false, code: LOOK_FIRST } as Reply<Answer>
    keep()
    // A retry of the same content keeps its key, though the server's state shows it already.
    const again = draft.tried.find(
      (one) => one.as === as && one.kept && same(sentOf(one), toRaw(content.value)),
    )
    Object.assign(draft.content, again ?? { as })
    const sent = JSON.parse(JSON.stringify(toRaw(content.value))) as T
    hasArrived = false
    try {
      const reply = await draft.send((options) => call(sent, options))
      if (!reply.ok) return reply
      // What was sent is the server's state now, unless a newer one has come meanwhile.
      if (!hasArrived) {
        last = was && { before: was, sent, time: performance.now() }
        was = sent
        known = wasText = ''
      }
      letGo(sent)
      disputes.clear()
      return reply
    } finally {
      draft.content.as = ''
      keep()
    }
  }

  function giveUp(): void {
    if (!was) return
    stop()
    content.value = JSON.parse(JSON.stringify(was)) as T
    disputes.clear()
    keep()
  }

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
    send,
    giveUp,
  }
}
