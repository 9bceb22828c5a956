import { computed, markRaw, reactive, ref, shallowRef, toRaw, watch, type ComputedRef } from 'vue'
import type { Reply } from '@/api/endpoint'
import type { FormItem } from '@/api/records/form'
import { FORM_CHANGED, TASK_STATE, type SavedForm, type TaskDetail } from '@/api/records/project'
import { dropFile, textOf } from '@/features/media'
import { filesOf, missingOf, percentOf, requiredOf, sendAnswers } from '@/features/task-forms'
import { deepClone } from '@/lib/clone'
import { useLoad } from '@/lib/load'
import { useDraft } from '@/session'
import {
  changesIn,
  changesOf,
  cutOptions,
  feedbackOf,
  formOf,
  hasSameTitles,
  itemsOf,
  layOver,
  groupKeyOf,
  noChanges,
  SAME_TITLES,
  shownForm,
  type Changes,
  type Group,
} from './form'
import { askTask } from './seen'

/** What goes out with a form: `operateType` and the like are the page's. */
type Sent = Omit<SavedForm<'feedback'>, 'operateType' | 'orderCode' | 'operateOrderPark'>

const draftOf = (orderCode: string) => useDraft<Changes>('projectForm', orderCode, noChanges())
/** The phone keeps answers that the server doesn't have yet. */
export const hasUnsent = (orderCode: string): boolean => draftOf(orderCode).found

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

/**
 * The form of a task as somebody fills it in. The phone keeps his own changes only, and lays them over the server's
 * newest form whenever that comes: so several people can work on it side by side.
 */
export function useTaskForm(orderCode: string) {
  const draft = draftOf(orderCode)
  const groups = ref<Group[]>([])
  const detail = ref<TaskDetail>()
  /** As the server had it last. */
  const base = shallowRef<Group[]>([])

  function take(task: TaskDetail) {
    base.value = formOf(task)
    groups.value = layOver(base.value, toRaw(draft.content), task.isHistory)
    detail.value = task
  }

  const load = useLoad(async () => {
    const answer = await askTask(orderCode, (last) => {
      if (!detail.value && !shownForm(last).error) take(last)
      return !!detail.value
    })
    if (answer.ok) take(answer.data)
    return answer
  })

  const changedIn = perGroup((group) =>
    changesIn(
      group,
      base.value.find((old) => groupKeyOf(old) === groupKeyOf(group)),
    ),
  )
  const changes = computed(() => changesOf(base.value, groups.value, changedIn))
  watch(changes, (now) => {
    if (!detail.value) return
    for (const key of Object.keys(now) as (keyof Changes)[])
      if (JSON.stringify(now[key]) !== JSON.stringify(toRaw(draft.content)[key]))
        Object.assign(draft.content, { [key]: markRaw(now[key]) })
  })

  const items = computed(() => itemsOf(groups.value))
  const standing = perGroup(({ rightTaskItem }) => ({
    required: requiredOf(rightTaskItem).length,
    missing: missingOf(rightTaskItem),
  }))
  const missing = computed<FormItem[]>((before) => {
    const now = groups.value.flatMap((group) => standing(group).missing)
    // The same ones as before draw nothing anew.
    return before?.length === now.length && now.every((item, place) => item === before[place]) ? before : now
  })
  const percent = computed(() => {
    const required = groups.value.reduce((sum, group) => sum + standing(group).required, 0)
    return percentOf(items.value.length, required, missing.value.length)
  })
  const isWorking = computed(() => detail.value?.orderStatus === TASK_STATE.working)

  function written(cut: boolean): Sent {
    const form = cut && detail.value!.isHistory !== '1' ? cutOptions(groups.value) : groups.value
    return {
      templateInfo: textOf(form),
      feedbackInfo: textOf(feedbackOf(groups.value, detail.value!.isHistory)),
      formVersion: detail.value!.formVersion,
    }
  }

  /**
   * Sends the form with all its files. Where somebody else has changed it meanwhile, one's own changes are laid over
   * his and go again. Answers the question whose files didn't arrive, if any.
   */
  async function send(
    call: (form: Sent) => Promise<Reply>,
    { cut = false }: { cut?: boolean } = {},
  ): Promise<{ left?: FormItem; reply?: Reply }> {
    for (let tries = 0; ; tries++) {
      const left = await sendAnswers(items.value)
      if (left) return { left }
      const reply = await call(written(cut))
      if (reply.ok || reply.code !== FORM_CHANGED || tries > 4) return { reply }
      await load.load()
      if (load.error) throw { errMsg: load.error }
      if (hasSameTitles(groups.value)) return { reply: { ...reply, message: SAME_TITLES } }
    }
  }

  /** The server has it all: from now on its own files show. */
  function stored(version: number) {
    for (const file of items.value.flatMap(filesOf)) {
      if (!file.path) continue
      dropFile(file)
      delete file.path
      delete file.requestId
    }
    detail.value!.formVersion = version
    base.value = deepClone(toRaw(groups.value))
    Object.assign(draft.content, noChanges())
  }

  function done() {
    items.value.flatMap(filesOf).forEach(dropFile)
    draft.done()
  }

  return reactive({
    groups,
    detail,
    load,
    items,
    missing,
    percent,
    isWorking,
    changes: draft.content,
    send,
    stored,
    done,
  })
}
