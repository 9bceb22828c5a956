import { computed } from 'vue'
import { getLastLogInfo } from '@/api/camera'
import { useDraft } from '@/session'
import { typed } from './typed'

/** What the user says of his next photos without an order. It stays until he says something else. */
export function useRemark(templateId: () => string | undefined) {
  const { content } = useDraft('waterRemark', '', { text: '', said: false })

  /** Begins with what he said last; `again`: that was changed in the album. */
  async function load(again = false) {
    const id = templateId()
    if (!id || (content.said && !again)) return
    const reply = await getLastLogInfo({ templateId: id }, { quiet: true }).catch(() => undefined)
    if (reply?.ok && (again || !content.said)) content.text = reply.data?.remark ?? ''
  }

  const remark = computed({
    get: () => content.text,
    set: (text) => Object.assign(content, { text: typed(text, 200), said: true }),
  })
  return { remark, load }
}
