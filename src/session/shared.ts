import { markRaw, onScopeDispose, ref, toRaw, watch } from 'vue'
import type { Reply } from '@/api/endpoint'
import type { Load } from '@/lib/load'
import { holds, merge, same, type MergeRules } from '@/lib/merge'
import { showOnlyText } from '@/platform/feedback'
import { files } from '@/platform/files'
import { onFront } from '@/platform/pages'
import { useDisputes, type DisputeRules } from './disputes'
import { useDraft } from './drafts'

export { hasDraft, takeDraft } from './drafts'

/** The `code` of an answer where nothing went out, since the user has read of something that he has to look at. */
export const LOOK_FIRST = 'look first'

export interface SharedRules<T> extends DisputeRules, Omit<MergeRules, 'both' | 'kept'> {
  /** Puts right what follows from answers, such as which questions show; also in the server's own state, as both. */
  settle?: (joined: T, newest: T) => void
  /** For what can be handed in once only: as for `useDraft`. */
  known?: () => unknown
  /** What a former version of the app has kept, laid over the server's state: it is asked once. */
  older?: (newest: T) => T | undefined
}

export interface Shared<T> {
  /** What the fields show and change; there is none before `newest` answers something. */
  readonly content: T
  /** Something in it isn't on the server yet. */
  readonly isChanged: boolean
  /** Where others have changed the same, or what he has deleted: in words, until it is saved. */
  readonly disputes: string[]
  /**
   * Hands `content`, as it is now, to `call`, under one id until it is answered; `as` says what is done with it, where
   * that can be more than one thing. What `call` takes out of it stays unsent. Nothing goes out while the user has something to look at first, which he reads;
   * his next tap sends it.
   */
  send<Answer>(
    call: (content: T, options: { requestId: string }) => Promise<Reply<Answer>>,
    as?: string | number,
  ): Promise<Reply<Answer>>
  /** Gives up what the server doesn't have. */
  giveUp(): void
}

/** Asks for the newest state before a form goes out. Where that fails, nothing may go, and the user reads why. */
export async function isNewest(load: Pick<Load<unknown>, 'load' | 'error'>): Promise<boolean> {
  await load.load()
  if (load.error) showOnlyText(`${load.error.replace(/[!！。]$/, '')}，内容已保存在手机`, 3)
  return !load.error
}

interface Kept {
  /** Both states as texts. */
  was: string
  is: string
  /** What the user has to look at before it goes out. */
  open: string[]
}
/** Nothing, where the server has it all; and what is being done with it. One change of it is one write. */
const BLANK = { kept: null as Kept | null, as: '' as string | number }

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
 * A form that several people fill in. `newest` says what the server has; whenever that is another state, it comes in
 * at once, and what only one person has changed holds. What the user has changed is kept on this phone until the
 * server has it.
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
  const draft = useDraft(kind, of, BLANK, { stands: 'last', merges: true, known: rules.known })
  const content = ref<T>()
  const isChanged = ref(false)
  /** What the server had when `content` last took it over, and the same as text. */
  let was: T | undefined
  let known = ''
  let wasText = ''
  /** The server has told of what is being sent before that was answered. */
  let hasArrived = false

  const disputes = useDisputes(() => content.value, rules, draft.content.kept?.open ?? [])

  // ---- What is kept ----

  let stop = () => {}
  let isOver = false
  /** The content as it was kept last. */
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
  /** To hear each change in a long form takes ten times as long as to look whether there was one. */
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
  })

  // ---- What the server has ----

  function parsed(text: string): T {
    const state = JSON.parse(text) as T
    rules.settle?.(state, state)
    return state
  }
  const sentOf = ({ kept }: typeof BLANK) => (kept ? (JSON.parse(kept.is) as T) : undefined)

  function take(found: T): void {
    const given = JSON.stringify(found)
    if (given === known) return
    stop()
    const theirs = parsed(given)
    if (!was) {
      const { kept } = draft.content
      was = kept ? (JSON.parse(kept.was) as T) : parsed(given)
      content.value = kept ? (JSON.parse(kept.is) as T) : (rules.older?.(parsed(given)) ?? parsed(given))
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

  /** The server has it: from now on its own files show, and the phone lets go of its copies. */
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
    // The same once more, though the server has told of it meanwhile.
    const again = draft.tried.find(
      (one) => one.as === as && one.kept && same(sentOf(one), toRaw(content.value)),
    )
    Object.assign(draft.content, again ?? { as })
    const sent = JSON.parse(JSON.stringify(toRaw(content.value))) as T
    hasArrived = false
    try {
      const reply = await draft.send((options) => call(sent, options))
      if (!reply.ok) return reply
      // What somebody has written since counts before it.
      if (!hasArrived) {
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
