import { computed, reactive, watch } from 'vue'
import type { Reply } from '@/api/endpoint'
import { getAppAllocationInfo } from '@/api/materials'
import type { MaterialTransfer } from '@/api/records/material'
import { dropFile, sendFiles, type OwnFile } from '@/features/media'
import { useSubmit } from '@/lib/submit'
import { during, showOnlyText } from '@/platform/feedback'
import type { Page } from '@/platform/pages'
import { useDraft } from '@/session'
import { useLoadOrSeen } from '@/session/lastSeen'
import { sendPicture, storedPicture } from '../picture'

/** What both ends of a transfer are asked for. */
interface Asked {
  photos: OwnFile[]
  remark: string
}

/** Something that is missing, and what the user reads of it. */
export type Lack = [name: string, told: string]

/** What only one end is asked for, and what it sends. */
export interface End<More extends object> {
  isOut: 0 | 1
  /** What its photos show. */
  photos: '打包照片' | '签收照片'
  /** What it has said already. */
  stored: (record: MaterialTransfer | undefined) => More
  lacks: (form: More) => (Lack | false)[]
  send: (form: Asked & More, options: { requestId: string }) => Promise<Reply>
}

/** One end of a transfer: its record, and what the user enters until the server has taken it. */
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

  const info = useLoadOrSeen(
    () => `materialTransfer ${isOut} ${allocationId}`,
    () => getAppAllocationInfo({ allocationId, isOut }),
  )
  page.on('noticeArrived', info.load, { nearest: true })
  const draft = useDraft(isOut ? 'materialDispatch' : 'materialReceipt', allocationId, stored(), {
    stands: 'first',
  })
  const mine = draft.content

  const canEdit = computed(() => !!info.data && [0, 2].includes(Number(info.data.taskState)))
  /** What the page shows and, while the task is open, changes. */
  const form = computed(() => (canEdit.value ? mine : stored(info.data)))
  const lacks = computed(() => {
    const all: (Lack | false)[] = [!form.value.photos.length && [photos, `请上传${photos}`]]
    return [...all, ...lacksMore(form.value)].filter((lack) => !!lack)
  })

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
  const { run: submit, busy } = useSubmit(async () => {
    const [lack] = lacks.value
    if (lack) return showOnlyText(lack[1])
    const ok = await during('加载中', async () => {
      if (!(await sendFiles(mine.photos, sendPicture))) return false
      return (await draft.send((options) => end.send(mine, options))).ok
    })
    // What somebody else did first shows now.
    if (!ok) return void info.load()
    forget()
    showOnlyText('反馈成功')
    page.close()
    return true
  })

  return reactive({ info, photos, canEdit, form, lacks, submit, busy })
}
