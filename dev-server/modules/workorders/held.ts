import { control } from '../../controls'
import { refuse } from '../../on'
import { who } from '../../who'
import { workLogs } from '../attendance/logs'
import { visitsOf } from '../attendance/records'
import { storedFiles } from '../files'
import { stateName } from '../orders/model'
import { stepsOf } from '../sop/model'
import { orderOf, workOrders } from './model'

/** What the server holds of a work order, for tests that look back on a day: `{ work }`, its code or id. */
control('work', ({ work: name }: { work: string }) => {
  const work =
    workOrders.find((one) => one.workOrderCode === name || one.id === name) ?? refuse(`没有工单 ${name}`)
  return {
    workStatus: work.workStatus,
    order: stateName(orderOf(work)),
    steps: stepsOf(work.orderCode).flatMap((task) =>
      task.items.map((item) => ({
        task: task.name,
        item: item.name,
        photos: item.results.map(({ attachCode, userId }) => ({
          attachCode,
          size: storedFiles.get(attachCode)?.size,
          by: who(userId)?.userAccount,
        })),
      })),
    ),
    visits: visitsOf(work.workOrderCode).map((visit) => ({ ...visit, by: who(visit.userId)?.userAccount })),
    logs: workLogs.filter((log) => log.workOrderCode === work.workOrderCode),
  }
})
