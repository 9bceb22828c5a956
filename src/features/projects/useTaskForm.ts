import { computed, reactive, ref, toRaw, watch } from 'vue'
import type { Reply } from '@/api/endpoint'
import type { FormItem } from '@/api/records/form'
import { FORM_CHANGED, TASK_STATE, type SavedForm, type TaskDetail } from '@/api/records/project'
import { dropFile, textOf } from '@/features/media'
import { filesOf, missingOf, sendAnswers } from '@/features/task-forms'
import { deepClone } from '@/lib/clone'
import { useLoad } from '@/lib/load'
import { useDraft } from '@/session'
import {
  changesOf,
  cutOptions,
  feedbackOf,
  formOf,
  itemsOf,
  layOver,
  noChanges,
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
 * The form of a task as somebody fills it in. The phone keeps his own changes only, and lays them over the server's
 * newest form whenever that comes: so several people can work on it side by side.
 */
export function useTaskForm(orderCode: string) {
  const draft = draftOf(orderCode)
  const groups = ref<Group[]>([])
  const detail = ref<TaskDetail>()
  /** As the server had it last. */
  let base: Group[] = []

  function take(task: TaskDetail) {
    base = formOf(task)
    groups.value = layOver(base, toRaw(draft.content), task.isHistory)
    detail.value = task
  }

  const load = useLoad(async () => {
    const answer = await askTask(orderCode, (last) => {
      if (!detail.value) take(last)
      return true
    })
    if (answer.ok) take(answer.data)
    return answer
  })

  watch(
    groups,
    () => {
      if (!detail.value) return
      const changes = changesOf(base, toRaw(groups.value))
      // A long form is gone through at every letter, so nobody watches that.
      const kept = toRaw(draft.content)
      for (const key of Object.keys(changes) as (keyof Changes)[])
        if (JSON.stringify(changes[key]) !== JSON.stringify(kept[key]))
          Object.assign(draft.content, { [key]: deepClone(changes[key]) })
    },
    { deep: true },
  )

  const items = computed(() => itemsOf(groups.value))
  const missing = computed(() => missingOf(items.value))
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
    base = deepClone(toRaw(groups.value))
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
    isWorking,
    changes: draft.content,
    send,
    stored,
    done,
  })
}
