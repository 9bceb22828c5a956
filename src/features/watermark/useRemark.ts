import { computed } from 'vue'
import { getLastLogInfo } from '@/api/camera'
import { useDraft } from '@/session'
import { typed } from './typed'

/** The remark for the next photos without an order. It stays until the user changes it. */
export function useRemark(templateId: () => string | undefined) {
  const { content } = useDraft('waterRemark', '', { text: '', said: false })

  /** Starts with the remark of the last photo. */
  async function load() {
    const id = templateId()
    if (!id || content.said) return
    const reply = await getLastLogInfo({ templateId: id }, { quiet: true }).catch(() => undefined)
    if (reply?.ok && !content.said) content.text = reply.data?.remark ?? ''
  }

  /** If the user changes a remark in the album, the next photos get the new one, too, provided they had the same. */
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
