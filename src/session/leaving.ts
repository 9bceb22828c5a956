import { confirmBox, type Modal } from '@/platform/feedback'
import type { Page } from '@/platform/pages'

interface Leaving extends Modal {
  /** How the page is left; by default it closes. What was entered may be deleted here. */
  leave?: () => void
}

/**
 * Asks before the user leaves a form by back key, arrow or swipe, if he has `entered` something. Answers the handler
 * for a "取消" button of the page. Where the content can be autosaved, `useDraft` is better, and nobody has to be
 * asked.
 *
 *     const cancel = askBeforeLeaving(page, () => !!form.remark, { leave: () => switchTab('…') })
 */
export function askBeforeLeaving(
  page: Pick<Page, 'onBack' | 'close'>,
  entered: () => boolean,
  { leave, ...words }: Leaving = {},
): () => Promise<void> {
  let asking = false
  async function tryToLeave() {
    if (asking) return
    if (!entered()) return (leave ?? page.close)()
    asking = true
    const { confirm } = await confirmBox({
      title: '退出确认',
      content: '资料尚未保存，是否取消编辑？',
      confirmText: '确认',
      ...words,
    })
    asking = false
    if (confirm) (leave ?? page.close)()
  }
  page.onBack(() => {
    if (!entered() && !leave) return false
    void tryToLeave()
    return true
  })
  return tryToLeave
}
