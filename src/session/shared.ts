import { onScopeDispose, ref, toRaw, watch } from 'vue'
import type { Reply } from '@/api/endpoint'
import type { Load } from '@/lib/load'
import { holds, merge, same, type MergeRules } from '@/lib/merge'
import { confirmBox, hideLoading, showOnlyText } from '@/platform/feedback'
import { files } from '@/platform/files'
import { onFront } from '@/platform/pages'
import { useDraft } from './drafts'

type Words = string | void

/** The `code` of an answer where nothing went out, since the user has read of something that he has to look at. */
export const LOOK_FIRST = 'look first'

export interface SharedRules<T> extends Omit<MergeRules, 'both' | 'kept'> {
  /** Both have changed it: what the user is to read before he saves; nothing, where he needn't. */
  both?: (owner: object, field: string, theirs: unknown, holder?: object) => Words
  /** One side has taken it away while the other changed it: `isOwn`, it is there with one's own changes. */
  kept?: (part: unknown, isOwn: boolean) => Words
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
  /** A try has no answer yet: it may have arrived. */
  readonly waits: boolean
  /**
   * Hands `content`, as it is now, to `call`, under one id until it is answered; `as` says what is done with it, where
   * that can be more than one thing. Nothing goes out while the user has something to look at first, which he reads;
   * his next tap sends it.
   */
  send<Answer>(
    call: (content: T, options: { requestId: string }) => Promise<Reply<Answer>>,
    as?: string | number,
  ): Promise<Reply<Answer>>
}

/** Asks for the newest state before a form goes out. Where that fails, nothing may go, and the user reads why. */
export async function isNewest(load: Pick<Load<unknown>, 'load' | 'error'>): Promise<boolean> {
  await load.load()
  if (load.error) showOnlyText(`${load.error.replace(/[!！。]$/, '')}，内容已保存在手机`, 3)
  return !load.error
}

/** Both states as texts, what is done with it, and what the user has to look at before. */
const BLANK = { was: '', is: '', as: '' as string | number, open: [] as string[] }

/** This phone keeps changes that the server doesn't have yet. */
export const isKept = (kind: string, of: string): boolean => useDraft(kind, of, BLANK, { merges: true }).found

/** Who writes long forms doesn't wait at each letter until all of it is kept. */
const LONG = 20_000
const later = 300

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
  let isLong = false
  /** The server has told of what is being sent before that was answered. */
  let hasArrived = false

  // ---- What the user has to look at ----

  let open: { words: string; isOpen: () => boolean; of?: unknown; field?: string }[] = draft.content.open.map(
    (words) => ({ words, isOpen: () => true }),
  )
  const isThere = (part: unknown) => {
    const look = (value: unknown): boolean =>
      value === toRaw(part) ||
      (typeof value === 'object' && value !== null && Object.values(value).some((one) => look(toRaw(one))))
    return look(toRaw(content.value))
  }
  const heard: MergeRules = {
    keyOf: rules.keyOf,
    isWhole: rules.isWhole,
    together: rules.together,
    both(owner, field, theirs, holder) {
      const words = rules.both ? rules.both(owner, field, theirs, holder) : '同事刚修改过相同的内容'
      const isOpen = () => !same((toRaw(owner) as Record<string, unknown>)[field], theirs)
      const of = toRaw(owner)
      // Only the last that he has written counts.
      open = open.filter((one) => one.of !== of || one.field !== field)
      if (words) open.push({ words, isOpen, of, field })
    },
    kept(part, isOwn) {
      const words = rules.kept ? rules.kept(part, isOwn) : '同事刚修改过已删除的内容，它还在'
      if (words) open.push({ words, isOpen: () => isThere(part), of: part })
    },
  }

  async function mustLook(): Promise<boolean> {
    const words = new Set(open.filter(({ isOpen }) => isOpen()).map((one) => one.words))
    open = []
    if (!words.size) return false
    hideLoading()
    await confirmBox({
      content: `请核对后再保存。${[...words].join('；')}`,
      confirmText: '知道了',
      showCancel: false,
    })
    return true
  }

  // ---- What is kept ----

  let stop = () => {}
  let soon: ReturnType<typeof setTimeout> | undefined
  let isOver = false
  function keep(): void {
    clearTimeout(soon)
    soon = undefined
    if (!content.value) return
    isChanged.value = !same(was, toRaw(content.value))
    if (isChanged.value) {
      wasText ||= JSON.stringify(was)
      const is = JSON.stringify(toRaw(content.value))
      isLong = is.length > LONG
      Object.assign(draft.content, { was: wasText, is, open: open.map(({ words }) => words) })
    } else Object.assign(draft.content, BLANK)
    if (!isOver) listen()
  }
  /** Hears the next change; all that follow until it is kept needn't be looked for. */
  function listen(): void {
    stop()
    const changed = () => {
      if (isLong) soon ??= setTimeout(keep, later)
      else keep()
    }
    stop = watch(content, changed, { deep: true, once: true, flush: 'sync' })
  }
  const keepNow = () => soon && keep()
  onFront(keepNow)
  onScopeDispose(() => {
    isOver = true
    keepNow()
    stop()
  })

  // ---- What the server has ----

  function parsed(text: string): T {
    const state = JSON.parse(text) as T
    rules.settle?.(state, state)
    return state
  }
  const sentOf = ({ is }: { is: string }) => (is ? (JSON.parse(is) as T) : undefined)

  function take(found: T): void {
    const text = JSON.stringify(found)
    if (text === known) return
    stop()
    const theirs = parsed(text)
    if (!was) {
      const { was: before, is } = draft.content
      was = is ? (JSON.parse(before) as T) : parsed(text)
      content.value = is ? (JSON.parse(is) as T) : (rules.older?.(parsed(text)) ?? parsed(text))
    }
    const sent = draft.tried.map(sentOf).findLast((one) => one && holds(was, one, theirs, rules))
    hasArrived ||= !!sent
    const joined = merge(sent ?? was, content.value!, theirs, heard)
    if (joined !== content.value) content.value = joined
    rules.settle?.(content.value as T, theirs)
    was = parsed(text)
    known = text
    wasText = ''
    isLong = text.length > LONG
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
    if (await mustLook()) return { ok: false, code: LOOK_FIRST } as Reply<Answer>
    keep()
    // The same once more, though the server has told of it meanwhile.
    const again = draft.tried.find(
      (one) => one.as === as && one.is && same(JSON.parse(one.is), toRaw(content.value)),
    )
    Object.assign(draft.content, again ?? { as })
    const text = JSON.stringify(toRaw(content.value))
    hasArrived = false
    try {
      const reply = await draft.send((options) => call(JSON.parse(text) as T, options))
      if (!reply.ok) return reply
      const sent = JSON.parse(text) as T
      // What somebody has written since counts before it.
      if (!hasArrived) {
        was = sent
        known = wasText = ''
      }
      letGo(sent)
      return reply
    } finally {
      draft.content.as = ''
      keep()
    }
  }

  return {
    get content() {
      return content.value as T
    },
    get isChanged() {
      return isChanged.value
    },
    get waits() {
      return draft.waits
    },
    send,
  }
}
