import { computed, reactive, type ComputedRef } from 'vue'
import type { Reply } from '@/api/endpoint'
import type { FormItem } from '@/api/records/form'
import { FORM_CHANGED, TASK_STATE, type SavedForm, type TaskDetail } from '@/api/records/project'
import { textOf } from '@/features/media'
import { missingOf, overfullOf, percentOf, requiredOf, sendAnswers } from '@/features/task-forms'
import { useLoad, type Load } from '@/lib/load'
import { hasDraft, takeDraft, useShared } from '@/session/shared'
import {
  cutOptions,
  feedbackOf,
  formOf,
  GROUPS,
  hasSameTitles,
  itemsOf,
  SAME_TITLES,
  settle,
  shownForm,
  withChanges,
  type Changes,
  type Group,
} from './form'
import { askTask, keepTask } from './seen'

/** What goes out with a form: `operateType` and the like are the page's. */
type Sent = Omit<SavedForm<'feedback'>, 'operateType' | 'orderCode' | 'operateOrderPark'>

const KIND = 'projectAnswers'
/** The phone keeps answers that the server doesn't have yet. */
export const hasUnsent = (orderCode: string): boolean =>
  hasDraft(KIND, orderCode) || hasDraft('projectForm', orderCode)

/**
 * What is known of each group, worked out anew only when something in it changes: a form may have hundreds of
 * questions, and nobody waits for all of them at every letter.
 */
function perGroup<T>(of: (group: Group) => T): (group: Group) => T {
  const known = new WeakMap<Group, ComputedRef<T>>()
  return (group) => {
    const one = known.get(group) ?? computed(() => of(group))
    known.set(group, one)
    return one.value
  }
}

/** The form of a task, which several people fill in side by side. */
export function useTaskForm(orderCode: string) {
  /** It shows what the server said last time. */
  let isOld = false
  const load: Load<TaskDetail> = useLoad(async () => {
    const answer = await askTask(orderCode, (last) => {
      if (!load.data && !shownForm(last).error) {
        load.data = last
        isOld = true
      }
      return isOld
    })
    isOld = false
    // Where it can't be read, this says so.
    if (answer.ok) formOf(answer.data)
    return answer
  })
  const isHistory = () => (String(load.data!.isHistory) === '1' ? '1' : '2')
  const form = useShared(KIND, orderCode, () => load.data && formOf(load.data), {
    ...GROUPS,
    both(owner, field, theirs, holder) {
      const words = GROUPS.both(owner, field, theirs, holder)
      // Each floor asks the same.
      const { uniqueValue } = (holder ?? owner) as Partial<FormItem>
      const all = formOf(load.data!)
      const group = all.find(({ rightTaskItem }) =>
        rightTaskItem.some((item) => item.uniqueValue === uniqueValue),
      )
      return words && group && all.length > 1 ? `“${group.title}”的${words}` : words
    },
    settle: (joined, newest) => settle(joined, newest, isHistory()),
    older(newest) {
      const former = takeDraft<Changes>('projectForm', orderCode)
      return former && withChanges(newest, former)
    },
  })
  const isWorking = computed(() => load.data?.orderStatus === TASK_STATE.working)
  /** Who may only read it sees what the server has. */
  const groups = computed(() => (isWorking.value ? (form.content ?? []) : shownForm(load.data).groups))
  /** What he has written waits on the phone, in case the task comes back. */
  const isHeld = computed(() => !isWorking.value && form.isChanged)

  const items = computed(() => itemsOf(groups.value))
  const standing = perGroup(({ rightTaskItem }) => ({
    required: requiredOf(rightTaskItem).length,
    missing: missingOf(rightTaskItem),
  }))
  const missing = computed<FormItem[]>((before) => {
    const now = groups.value.flatMap((group) => standing(group).missing)
    // The same ones as before draw nothing anew.
    return before?.length === now.length && now.every((item, index) => item === before[index]) ? before : now
  })
  const percent = computed(() => {
    const required = groups.value.reduce((sum, group) => sum + standing(group).required, 0)
    return percentOf(items.value.length, required, missing.value.length)
  })

  /** For handing in, `cut`: of long lists only what was chosen. */
  function written(given: Group[], cut?: boolean): Sent {
    const { isHistory, formVersion } = load.data!
    return {
      templateInfo: textOf(cut && isHistory !== '1' ? cutOptions(given) : given),
      feedbackInfo: textOf(feedbackOf(given, isHistory)),
      formVersion,
    }
  }

  /**
   * Sends the form with all its files, over the newest that others have made of it. Answers the question whose files
   * didn't arrive, or are too many, if any.
   */
  async function send(
    call: (form: Sent, options: { requestId: string }) => Promise<Reply>,
    { cut }: { cut?: boolean } = {},
  ): Promise<{ left?: FormItem; reply?: Reply }> {
    for (let tries = 0; ; tries++) {
      const left = await sendAnswers(items.value)
      if (left) return { left }
      await load.load()
      if (load.error) throw { errMsg: load.error }
      const full = overfullOf(items.value)
      if (full) return { left: full }
      if (hasSameTitles(groups.value)) return { reply: { ok: false, data: null, message: SAME_TITLES } }
      let sent = {}
      const reply = await form.send(
        (given, options) => {
          sent = written(given, cut)
          return call(sent as Sent, options)
        },
        cut ? 'submit' : '',
      )
      if (reply.ok && !cut) keep({ ...load.data!, ...sent, formVersion: Number(reply.data) })
      // Somebody was quicker.
      if (reply.ok || reply.code !== FORM_CHANGED || tries > 4) return { reply }
    }
  }

  /** What the server has by now, for who comes back without a signal. */
  function keep(task: TaskDetail) {
    load.data = task
    keepTask(task)
  }

  return reactive({ groups, load, items, missing, percent, isWorking, isHeld, send })
}
