import { askConsent, showModal } from '@/platform/feedback'
import { feeOf, MUCH, type ChosenPerson } from './insured'

/** To be awaited before a purchase: the user confirms a high price, and that all insured people have agreed. */
export async function agreesToInsure(charged: ChosenPerson[], persons: ChosenPerson[]): Promise<boolean> {
  if (feeOf(charged) > MUCH) {
    const { confirm } = await showModal({
      title: '超额提示',
      content: `保险金额超${MUCH}元，请注意`,
      confirmText: '确认投保',
      cancelText: '返回修改',
    })
    if (!confirm) return false
  }
  if (!persons.length) return true
  const { confirm } = await askConsent({
    title: '被保险人同意声明',
    content:
      '同意并确认购买保险，若您非被保险人本人，您应确保已提前充分告知被保险人投保事宜并取得其本人的同意。',
    confirmText: '同意并确认购买',
  })
  return confirm
}
