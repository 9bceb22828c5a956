import { computed, reactive, type ComputedRef } from 'vue'
import type { Reply } from '@/api/endpoint'
import type { FormItem } from '@/api/records/form'
import { FORM_CHANGED, TASK_STATE, type SavedForm, type TaskDetail } from '@/api/records/project'
import { textOf } from '@/features/media'
import { missingOf, overfullOf, percentOf, requiredOf, sendAnswers } from '@/features/task-forms'
import { useLoad, type Load } from '@/lib/load'
import { hasDraft, useShared } from '@/session/shared'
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
  type Group,
} from './form'
import { loadTask, keepTask } from './seen'

/** The part of the request that contains the form. The page adds `operateType` and the like. */
type Sent = Omit<SavedForm<'feedback'>, 'operateType' | 'orderCode' | 'operateOrderPark'>

const KIND = 'projectAnswers'
/** Whether the phone has answers that haven't been saved on the server. */
export const hasUnsent = (orderCode: string): boolean => hasDraft(KIND, orderCode)

/**
 * Caches a result for each group, and computes it again only if the group changes. A form may have hundreds of
 * questions, which would make typing slow.
 */
function perGroup<T>(of: (group: Group) => T): (group: Group) => T {
  const known = new WeakMap<Group, ComputedRef<T>>()
  return (group) => {
    const one = known.get(group) ?? computed(() => of(group))
    known.set(group, one)
    return one.value
  }
}

/** The form of a task that several people can fill in at the same time. */
export function useTaskForm(orderCode: string) {
  /** The form comes from the cache. */
  let isOld = false
  const load: Load<TaskDetail> = useLoad(async () => {
    const answer = await loadTask(orderCode, (last) => {
      if (!load.data && !shownForm(last).error) {
        load.data = last
        isOld = true
      }
      return isOld
    })
    isOld = false
    // Throws if the form can't be parsed, which the page shows as an error.
    if (answer.ok) formOf(answer.data)
    return answer
  })
  const isHistory = () => (String(load.data!.isHistory) === '1' ? '1' : '2')
  const form = useShared(KIND, orderCode, () => load.data && formOf(load.data), {
    ...GROUPS,
    both(owner, field, theirs, holder) {
      const words = GROUPS.both(owner, field, theirs, holder)
      // Groups such as floors contain the same questions, so the message also names the group.
      const { uniqueValue } = (holder ?? owner) as Partial<FormItem>
      const all = formOf(load.data!)
      const group = all.find(({ rightTaskItem }) =>
        rightTaskItem.some((item) => item.uniqueValue === uniqueValue),
      )
      return words && group && all.length > 1 ? `“${group.title}”的${words}` : words
    },
    settle: (joined, newest) => settle(joined, newest, isHistory()),
  })
  const isWorking = computed(() => load.data?.orderStatus === TASK_STATE.working)
  /** Without the right to edit, the user sees the server's form. */
  const groups = computed(() => (isWorking.value ? (form.content ?? []) : shownForm(load.data).groups))
  /** The user's unsaved answers stay on the phone, in case the task is returned. */
  const isHeld = computed(() => !isWorking.value && form.isChanged)

  const items = computed(() => itemsOf(groups.value))
  const standing = perGroup(({ rightTaskItem }) => ({
    required: requiredOf(rightTaskItem).length,
    missing: missingOf(rightTaskItem),
  }))
  const missing = computed<FormItem[]>((before) => {
    const now = groups.value.flatMap((group) => standing(group).missing)
    // The same array prevents a new rendering.
    return before?.length === now.length && now.every((item, index) => item === before[index]) ? before : now
  })
  const percent = computed(() => {
    const required = groups.value.reduce((sum, group) => sum + standing(group).required, 0)
    return percentOf(items.value.length, required, missing.value.length)
  })

  /** `cut` is for submitting: it removes the options that weren't chosen from long lists. */
  function written(given: Group[], cut?: boolean): Sent {
    return {
      templateInfo: textOf(cut && isHistory() !== '1' ? cutOptions(given) : given),
      feedbackInfo: textOf(feedbackOf(given, isHistory())),
      formVersion: load.data!.formVersion,
    }
  }

  /**
   * Uploads all files and sends the form, merged with the newest changes of colleagues. `left` is a question whose
   * files weren't uploaded, or are too many.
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
      // A colleague has saved in the meantime, so the form is merged and sent again.
      if (reply.ok || reply.code !== FORM_CHANGED || tries > 4) return { reply }
    }
  }

  /** Updates the cache after saving. */
  function keep(task: TaskDetail) {
    load.data = task
    keepTask(task)
  }

  return reactive({ groups, load, items, missing, percent, isWorking, isHeld, send })
}
