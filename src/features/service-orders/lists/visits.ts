/** Tells a visit by the tab bar from the way back from an order. */
import { onPageShown } from '@/platform/pages'

const tabPage = 'pages/page/suborder/serviceManagement/serviceManagement'
let elsewhere = false

onPageShown(({ address, tab }) => {
  if (tab && address !== tabPage) elsewhere = true
})

/** Whether the user has come by the tab bar, not back from an order. */
export function cameByTab(): boolean {
  const came = elsewhere
  elsewhere = false
  return came
}
