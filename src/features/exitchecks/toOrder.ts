import { back, backTo } from '@/platform/pages'

const DETAILS = [
  'pages/page/suborder/list/serviceDetails',
  'pages/page/suborder/serviceManagement/serviceManagementDetails',
] as const

/** From a page of the way out back to the nearest order, and all between closes; else to where the user began. */
export function toOrder(below: string[]): void {
  const detail = DETAILS.filter((address) => below.includes(address)).sort(
    (a, b) => below.indexOf(a) - below.indexOf(b),
  )[0]
  if (!detail || !backTo(detail)) back(below.length)
}
