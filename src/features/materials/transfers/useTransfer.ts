import { computed, reactive, watch } from 'vue'
import type { Reply } from '@/api/endpoint'
import { getAppAllocationInfo } from '@/api/materials'
import type { MaterialTransfer } from '@/api/records/material'
import { dropFile, sendFiles, type OwnFile } from '@/features/media'
import { useSubmit } from '@/lib/submit'
import { withLoading, showOnlyText } from '@/platform/feedback'
import type { Page } from '@/platform/pages'
import { useDraft } from '@/session'
import { useLoadOrCached } from '@/session/cache'
import { sendPicture, storedPicture } from '../picture'

/** The fields that both sides fill in. */
interface Asked {
  photos: OwnFile[]
  remark: string
}

/** The name of a missing field, and the message for the user. */
export type Lack = [name: string, told: string]

/** The definition of one side of a transfer: its own fields and its request. */
export interface End<More extends object> {
  isOut: 0 | 1
  /** What the photos have to show. */
  photos: '打包照片' | '签收照片'
  /** The values that the server already has. */
  stored: (record: MaterialTransfer | undefined) => More
  lacks: (form: More) => (Lack | false)[]
  send: (form: Asked & More, options: { requestId: string }) => Promise<Reply>
}

/** One side of a transfer: its record, and the draft of the user's input. */
export function useTransfer<More extends object>(
  page: Pick<Page, 'on' | 'close'>,
  allocationId: string,
  { isOut, photos, lacks: lacksMore, ...end }: End<More>,
) {
  type Form = Asked & More
  const stored = (record?: MaterialTransfer): Form => ({
    photos: (record?.fileList ?? []).map(({ fileId }) => storedPicture(fileId)),
    remark: record?.outRemark ?? '',
    ...end.stored(record),
  })

  const info = useLoadOrCached(
    () => `materialTransfer ${isOut} ${allocationId}`,
    () => getAppAllocationInfo({ allocationId, isOut }),
  )
  page.on('noticeArrived', info.load, { nearest: true })
  const kind = isOut ? 'materialDispatch' : 'materialReceipt'
  const draft = useDraft(kind, allocationId, () => stored(info.data), { stands: 'first' })
  const mine = draft.content
  /** What the user had entered when a colleague finished the task. */
  const nothing = { photos: [] as OwnFile[], remark: '' }
  const held = useDraft(`${kind} held`, allocationId, nothing, { merges: true })

  const canEdit = computed(() => !!info.data && [0, 2].includes(Number(info.data.taskState)))
  /** The draft while the task is open; afterwards the stored values. */
  const form = computed(() => (canEdit.value ? mine : stored(info.data)))
  const lacks = computed(() => {
    const all: (Lack | false)[] = [!form.value.photos.length && [photos, `请上传${photos}`]]
    return [...all, ...lacksMore(form.value)].filter((lack) => !!lack)
  })

  function forget() {
    for (const photo of mine.photos) if (!held.content.photos.includes(photo)) dropFile(photo)
    draft.done()
  }
  function dropHeld() {
    held.content.photos.forEach(dropFile)
    Object.assign(held.content, nothing)
  }
  watch(
    () => info.data,
    (data) => {
      if (!data || canEdit.value || draft.blank) return
      // The task is finished, by the user himself without getting an answer, or by a colleague.
      const arrived = new Set(data.fileList.map(({ fileId }) => fileId))
      const photos = mine.photos.filter(({ attachCode }) => !attachCode || !arrived.has(attachCode))
      if (photos.length) Object.assign(held.content, { photos, remark: mine.remark })
      forget()
    },
    { immediate: true },
  )

  /** Submits this side after all photos have been uploaded, and closes the page. */
  const { run: submit, busy } = useSubmit(async () => {
    const [lack] = lacks.value
    if (lack) return showOnlyText(lack[1])
    const ok = await withLoading('加载中', async () => {
      if (!(await sendFiles(mine.photos, sendPicture))) return false
      return (await draft.send((options) => end.send(mine, options))).ok
    })
    // Reloads, since a colleague may have finished the task.
    if (!ok) return void info.load()
    forget()
    showOnlyText('反馈成功')
    page.close()
    return true
  })

  return reactive({ info, photos, canEdit, form, lacks, submit, busy, held: held.content, dropHeld })
}
