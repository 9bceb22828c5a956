import type { RepairDevice } from '@/api/records/repair'

/** The colour of a device's state. */
export const stateKind = ({ maintenanceStatus }: RepairDevice) =>
  maintenanceStatus === '维修中' ? ('warning' as const) : ('primary' as const)
