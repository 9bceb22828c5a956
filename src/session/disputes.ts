import { shallowRef, toRaw } from 'vue'
import { same, type MergeRules } from '@/lib/merge'
import { confirmBox, hideLoading } from '@/platform/feedback'

type Words = string | void

export interface DisputeRules {
  /**
   * Both have changed this field (a merge conflict): the words that the user reads before he saves; nothing where he
   * needn't.
   */
  both?: (owner: object, field: string, theirs: unknown, holder?: object) => Words
  /** One side has deleted this part while the other changed it. `isOwn`: it stays, with the user's own changes. */
  kept?: (part: unknown, isOwn: boolean) => Words
}

interface Dispute {
  words: string
  isOpen: () => boolean
  of?: object
  field?: string
  /** Whether the user has read it. */
  told?: boolean
}

/** Keeps the merge conflicts of a form, for the user to decide. `kept` are those of an earlier visit. */
export function useDisputes(content: () => unknown, rules: DisputeRules, kept: string[]) {
  const all = shallowRef<Dispute[]>(kept.map((words) => ({ words, isOpen: () => true })))

  const isIn = (part: unknown, value: unknown): boolean =>
    toRaw(value) === toRaw(part) ||
    (typeof value === 'object' && value !== null && Object.values(value).some((one) => isIn(part, one)))

  const heard: Pick<MergeRules, 'both' | 'kept'> = {
    both(owner, field, theirs, holder) {
      const words = rules.both ? rules.both(owner, field, theirs, holder) : '同事刚修改过相同的内容'
      const of = toRaw(owner)
      // Only the last one that a user has written about a field counts.
      const others = all.value.filter((one) => one.of !== of || one.field !== field)
      const isOpen = () => !same(toRaw((owner as Record<string, unknown>)[field]), theirs)
      all.value = words ? [...others, { words, isOpen, of, field }] : others
    },
    kept(part, isOwn) {
      const words = rules.kept ? rules.kept(part, isOwn) : '同事刚修改过已删除的内容，它还在'
      if (words) all.value = [...all.value, { words, isOpen: () => isIn(part, content()) }]
    },
  }

  const wordsOf = (some: Dispute[]) => [
    ...new Set(some.filter(({ isOpen }) => isOpen()).map(({ words }) => words)),
  ]
  const untold = () => wordsOf(all.value.filter(({ told }) => !told))

  /** Tells the user the conflicts that he hasn't read yet. Answers whether there were any. */
  async function tell(): Promise<boolean> {
    const words = untold()
    all.value = all.value.map((one) => ({ ...one, told: true }))
    if (!words.length) return false
    hideLoading()
    await confirmBox({
      content: `请核对后再保存。${words.join('；')}`,
      confirmText: '知道了',
      showCancel: false,
    })
    return true
  }

  return { heard, words: () => wordsOf(all.value), untold, tell, clear: () => void (all.value = []) }
}
