import type { ServiceOrderItem } from '@/api/records/serviceOrder'
import type { WorkOrderItem } from '@/api/records/workOrder'
import { open } from '@/platform/pages'
import { session } from '@/session'

/** The rows of the lists from which orders were opened: the detail shows them while its record is loading. */
const known = new Map<string, WorkOrderItem>()
const knownServices = new Map<string, ServiceOrderItem>()

export const sketchOf = (id: string): WorkOrderItem | undefined => known.get(id)
export const serviceSketchOf = (orderCode: string): ServiceOrderItem | undefined =>
  knownServices.get(orderCode)

/** Call it before opening a service order from its row. */
export const sketchService = (row: ServiceOrderItem): void => void knownServices.set(row.orderCode, row)

export function forgetSketches(): void {
  known.clear()
  knownServices.clear()
}

/** Opens the detail of a work order from its row. */
export function openWorkOrder(row: WorkOrderItem): void {
  known.set(String(row.id), row)
  open('pages/page/suborder/list/serviceDetails', {
    id: row.id,
    orderCode: row.orderCode,
    businessCategoryCode: row.businessCategory,
    operatorId: session.user.id,
  })
}
