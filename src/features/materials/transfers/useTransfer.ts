import { computed, watch } from 'vue'
import type { Reply } from '@/api/endpoint'
import { getAppAllocationInfo } from '@/api/materials'
import type { MaterialTransfer } from '@/api/records/material'
import { dropFile, sendFiles, type OwnFile } from '@/features/media'
import { useSubmit } from '@/lib/submit'
import { during, showOnlyText } from '@/platform/feedback'
import { useDraft } from '@/session'
import { useLoadOrSeen } from '@/session/lastSeen'
import { sendPicture } from '../picture'

/** What both ends of a transfer are asked for. */
export interface End {
  photos: OwnFile[]
  remark: string
}

/**
 * One end of a transfer: its record, and what the user enters until the server has taken it. `stored` reads from the
 * record what this end has said already.
 */
export function useTransfer<F extends End>(
  allocationId: string,
  isOut: 0 | 1,
  stored: (record: MaterialTransfer | undefined) => F,
) {
  const info = useLoadOrSeen(
    () => `materialTransfer ${isOut} ${allocationId}`,
    () => getAppAllocationInfo({ allocationId, isOut }),
  )
  const draft = useDraft(isOut ? 'materialDispatch' : 'materialReceipt', allocationId, stored(undefined), {
    stands: 'first',
  })
  const mine = draft.content as F

  const canEdit = computed(() => !!info.data && [0, 2].includes(Number(info.data.taskState)))
  /** What the page shows and, while the task is open, changes. */
  const form = computed(() => (canEdit.value ? mine : stored(info.data)))

  let begun = draft.found
  function forget() {
    mine.photos.forEach(dropFile)
    draft.done()
  }
  watch(
    () => info.data,
    (data) => {
      if (!data) return
      // Done meanwhile, perhaps by a try whose answer got lost.
      if (!canEdit.value && draft.found) forget()
      if (canEdit.value && !begun) Object.assign(mine, stored(data))
      begun = true
    },
    { immediate: true },
  )

  /** Sends the end once all photos have arrived, and closes the page. */
  const submitting = (
    lacks: () => string | undefined,
    send: (form: F, options: { requestId: string }) => Promise<Reply>,
    close: () => void,
  ) =>
    useSubmit(async () => {
      const lacking = lacks()
      if (lacking) return showOnlyText(lacking)
      const ok = await during('加载中', async () => {
        if (!(await sendFiles(mine.photos, sendPicture))) return false
        return (await draft.send((options) => send(mine, options))).ok
      })
      // What somebody else did first shows now.
      if (!ok) return void info.load()
      forget()
      showOnlyText('反馈成功')
      close()
      return true
    })

  return { info, canEdit, form, submitting }
}
