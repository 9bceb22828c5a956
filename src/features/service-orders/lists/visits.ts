import { onPageShown } from '@/platform/pages'

const tabPage = 'pages/page/suborder/serviceManagement/serviceManagement'
let elsewhere = false

onPageShown(({ address, tab }) => {
  if (tab && address !== tabPage) elsewhere = true
})

/** Whether the user comes to the list by the tab bar, and not back from one of its orders. */
export function cameByTab(): boolean {
  const came = elsewhere
  elsewhere = false
  return came
}
