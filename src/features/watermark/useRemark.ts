import { computed } from 'vue'
import { getLastLogInfo } from '@/api/camera'
import { useDraft } from '@/session'
import { typed } from './typed'

/** What the user says of his next photos without an order. It stays until he says something else. */
export function useRemark(templateId: () => string | undefined) {
  const { content } = useDraft('waterRemark', '', { text: '', said: false })

  /** Begins with what he said last. */
  async function load() {
    const id = templateId()
    if (!id || content.said) return
    const reply = await getLastLogInfo({ templateId: id }, { quiet: true }).catch(() => undefined)
    if (reply?.ok && !content.said) content.text = reply.data?.remark ?? ''
  }

  /** He has changed a remark in the album. His next photos follow if they were to have the same one. */
  function corrected({ was, remark }: { was: string; remark: string }) {
    if (!content.said) void load()
    else if (was && was === content.text) content.text = remark
  }

  const remark = computed({
    get: () => content.text,
    set: (text) => Object.assign(content, { text: typed(text, 200), said: true }),
  })
  return { remark, load, corrected }
}
