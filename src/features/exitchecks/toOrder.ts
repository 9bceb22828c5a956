import { back, backTo } from '@/platform/pages'

const DETAILS = [
  'pages/page/suborder/list/serviceDetails',
  'pages/page/suborder/serviceManagement/serviceManagementDetails',
] as const

/** Closes the pages of the exit check, back to the nearest page of an order; without one, back to the start page. */
export function toOrder(below: string[]): void {
  const detail = DETAILS.filter((address) => below.includes(address)).sort(
    (a, b) => below.indexOf(a) - below.indexOf(b),
  )[0]
  if (!detail || !backTo(detail)) back(below.length)
}
