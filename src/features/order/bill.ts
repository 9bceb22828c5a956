import { clearAcceptSign } from '@/api/acceptance'
import { confirmBox, withLoading } from '@/platform/feedback'
import { open } from '@/platform/pages'

/**
 * Opens an order's acceptance bill to fill it in. If it is `signed` already, it first asks the user, since the customer
 * has to sign again. The page that opened it gets the event `refreshElectronic` once the bill was submitted.
 */
export async function openBill(orderCode: string, signed: boolean): Promise<void> {
  if (signed) {
    const { confirm } = await confirmBox({
      title: '提示',
      content: '修改电子验收单后，需要用户重新签名确认，请确认',
    })
    if (!confirm || !(await withLoading('加载中', () => clearAcceptSign({ orderCode }))).ok) return
  }
  open('pages/page/suborder/serviceManagement/electronicsAcceptanceBill', {
    orderCode,
    type: signed ? '修改电子验收单' : '创建电子验收单',
  })
}
