/** The materials of projects: warehouses, collections, transfers and stock-takes. */
import {
  collectionApproval,
  collectionCheckSerialNum,
  getAppAllocationInfo,
  getAppCollectionInfo,
  getAppCollectionList,
  getAppInventoryInfo,
  getAppNormalList,
  getAppTaskCount,
  getAppWarehouseList,
  getWaitCollectionProductList,
  getWarehouseManagerTaskList,
  submitAllocation,
  submitCollection,
  submitManagerFeedback,
} from '../../../src/api/materials'
import { AUDIT, type AskedMaterials, type ProductGroup } from '../../../src/api/records/material'
import { KIND } from '../../../src/api/records/sop'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { users, type User } from '../../who'
import { facts } from '../orders/facts'
import { orders, projectOf, projects, siteOf } from '../orders/model'
import { kind } from '../orders/work'
import {
  approves,
  collectionFor,
  collectionOf,
  collections,
  collects,
  countOf,
  deviceFor,
  engineerOf,
  freeTo,
  isEditable,
  isOff,
  judge,
  submit,
  type Collected,
} from './collections'
import { groupOf, modelOf, RANGE } from './range'
import './seed'
import './steps'
import { warehouseNameOf, stockAt, warehouses, type Warehouse } from './stock'
import { expectedOf, feedBack, stockTakeFor } from './stockTakes'
import { between, recent, tasksOf, waits, type Listed } from './tasks'
import { atEnd, CARRIERS, dispatch, receive, transferFor } from './transfers'

// ---- The task in an order ----

kind(KIND.draw, {
  // An order without a collection gets no card.
  card(order) {
    const one = collectionOf(order)
    return one && { taskName: '物资领用', taskTitle: '领用', taskDes: sayCollected(one) }
  },
  required: () => ['list'],
  // The engineer's part is done once he has submitted, so a collection that still waits for
  // approval counts as done. A rejection makes it editable again and so reopens the task. The
  // order must have a collection here, otherwise `isEditable` would fail.
  done: (order) => !isEditable(collectionOf(order)!),
})

/** The collection counts only after the warehouse's approval. */
function sayCollected(one: Collected): string {
  // Pieces, not lines: a model with a count of 3 and two single devices make 5.
  const count = countOf(one)
  if (one.auditState === AUDIT.passed) return `已领用${count}件`
  if (one.auditState === AUDIT.waiting) return `申请领用${count}件，等待审批`
  // An open collection has no lines yet, so there is nothing to say about it.
  return one.auditState === AUDIT.rejected ? `申请领用${count}件，被驳回` : ''
}

// An order without a collection answers with an empty id instead of leaving the field out.
facts('materials', (order) => ({ collectionId: collectionOf(order)?.collectionId ?? '' }))

// ---- Lists ----

const managedBy = (user: User) => warehouses.filter(({ managerId }) => managerId === user.id)

on(getAppTaskCount, ({ user }) => {
  // All the numbers below come from this one list, so they leave out whatever `recent` drops, and
  // agree with each other.
  const all = tasksOf(user).filter(recent)
  const open = all.filter(waits)
  // A task with a warehouse concerns the user as its manager. The two partial counts add up to
  // `waitCount`: of 5 open tasks with 2 at a warehouse, 3 remain for `noManagerCount`.
  const asManagerCount = open.filter(({ warehouseId }) => !!warehouseId).length
  // Months are compared as text, with the year, so that the same month of another year doesn't
  // count. Finished tasks are included in `thisMonthCount`.
  const month = date(now(), 'yyyy-MM')
  return {
    isWarehouseManager: managedBy(user).length > 0,
    waitCount: open.length,
    noManagerCount: open.length - asManagerCount,
    asManagerCount,
    thisMonthCount: all.filter(({ time }) => date(time, 'yyyy-MM') === month).length,
    defaultTime: month,
  }
})

/** Filters by search text and period. */
const asked =
  ({ keyword, createTimeStart, createTimeEnd }: AskedMaterials) =>
  ({ time, words }: Pick<Listed, 'time' | 'words'>): boolean =>
    between(time, createTimeStart, createTimeEnd) && words.some((word) => has(word, keyword))
/**
 * An empty keyword is part of every word and so filters nothing. A row whose list of words is
 * empty would still be dropped, because `some` finds nothing there.
 */
const has = (word: string, keyword = '') => word.toLowerCase().includes(String(keyword).trim().toLowerCase())
/**
 * A missing or empty list means no filter. The conversion lets states match that arrive as
 * strings.
 */
const among = (some: number[] | undefined, one: number) => !some?.length || some.map(Number).includes(one)

/** "调拨单" means both the sending and the receiving side of a transfer. */
const kindsAsked = (some: number[] = []) => (some.map(Number).includes(2) ? [...some, 3] : some)

// The user's tasks outside warehouses. Those with a warehouse appear in the list of that
// warehouse's tasks instead.
on(getAppNormalList, ({ data, user }) => {
  const rows = tasksOf(user)
    .filter((one) => !one.warehouseId && asked(data)(one) && (!Number(data.waitProcessFlag) || waits(one)))
    .filter(({ task }) => among(data.stateList, task.state))
    .filter(({ task }) => among(kindsAsked(data.taskTypeList), task.taskType))
  // Paging comes after all the filters, so that it works on the matching rows only.
  const { list, total } = page(rows, data)
  return { list: list.map(({ task }) => task), total }
})

on(getAppWarehouseList, ({ data, user }) => {
  // Only the period is applied to the tasks. The keyword is compared with the warehouse, its
  // project and the supplier below, so `waitTaskCount` doesn't depend on it.
  const tasks = tasksOf(user).filter(({ time }) => between(time, data.createTimeStart, data.createTimeEnd))
  // The counts are computed before the filters because the last one needs `waitTaskCount`. Just an
  // `isAll` of 0 hides warehouses without waiting tasks; if it is missing, they are shown.
  const rows = managedBy(user)
    .map((one) => summaryOf(one, tasks))
    .filter(({ warehouseName, projectName }) =>
      [warehouseName, projectName, user.supplierName].some((word) => has(word, data.keyword)),
    )
    .filter(
      ({ warehouseId }) =>
        !data.stateList?.length ||
        tasks.some((one) => one.warehouseId === warehouseId && among(data.stateList, one.task.state)),
    )
    .filter(({ waitTaskCount }) => String(data.isAll) !== '0' || waitTaskCount > 0)
  const { list, total } = page(rows, data)
  return { list, total }
})

/**
 * `tasks` has to be filtered by period already, as only the warehouse and the waiting state are
 * checked here.
 */
function summaryOf({ warehouseId, warehouseName, projectCode, closed }: Warehouse, tasks: Listed[]) {
  // What has gone out isn't added up separately but is the difference: with 40 entered and 25
  // left, 15 are outbound.
  const stock = [...stockAt(warehouseId).values()]
  const entryCount = stock.reduce((sum, { entered }) => sum + entered, 0)
  const lastCount = stock.reduce((sum, { left }) => sum + left, 0)
  return {
    warehouseId,
    warehouseName,
    projectName: projects.get(projectCode)!.projectName,
    entryCount,
    outBoundCount: entryCount - lastCount,
    lastCount,
    waitTaskCount: tasks.filter((one) => one.warehouseId === warehouseId && waits(one)).length,
    isClose: closed ? (1 as const) : (0 as const),
  }
}

on(getWarehouseManagerTaskList, ({ data, user }) => {
  // An unknown warehouse has no manager, so it is refused in the same way as one that belongs to
  // somebody else.
  if (warehouses.get(data.warehouseId)?.managerId !== user.id) refuse('您不是该仓库的管理员')
  // Here finished tasks have to be asked for with an `isAll` of 1; without it the list has only
  // waiting ones.
  const rows = tasksOf(user)
    .filter((one) => one.warehouseId === data.warehouseId && asked(data)(one))
    .filter((one) => String(data.isAll) === '1' || waits(one))
    .filter(({ task }) => among(data.stateList, task.state))
  const { list, total } = page(rows, data)
  return { list: list.map(({ task }) => task), total }
})

on(getAppCollectionList, ({ data, user }) => {
  // `approves` needs a warehouse, so collections from a site's own stock never get here.
  const rows = collections
    .filter((one) => one.auditState === AUDIT.waiting && !isOff(one) && approves(one, user))
    .map((one) => {
      const order = orders.get(one.orderCode)!
      // While a collection waits, `engineerOf` follows the order's present leader. After a change
      // of engineer the row therefore names the new one, not the one who was asked first.
      const engineer = users.get(engineerOf(one))!
      const row = {
        collectionId: one.collectionId,
        warehouseName: warehouseNameOf(one.warehouseId),
        projectName: projectOf(order).projectName,
        taskNo: one.orderCode,
        demandNetworkName: siteOf(order).networkName,
        collectionCount: countOf(one),
        collectionUser: engineer.name,
        createTime: date(one.submitTime, 'yyyy-MM-dd hh:mm'),
      }
      const words = [row.warehouseName, row.demandNetworkName, engineer.supplierName]
      // The time of submission serves for the period, the sorting and the displayed `createTime`,
      // so all three agree. The keyword looks at warehouse, site and supplier, not at the project
      // or the engineer's name.
      return { row, time: one.submitTime, words }
    })
    .filter(asked(data))
    .sort((a, b) => b.time - a.time)
  const { list, total } = page(rows, data)
  return { list: list.map(({ row }) => row), total }
})

// ---- Collections ----

const partnerOf = (projectCode: string) => {
  const { name, account } = projects.get(projectCode)!.manager
  return { projectManager: account, projectManagerNotes: name }
}

on(getAppCollectionInfo, ({ data, user }) => {
  // Refuses unknown ids and users who may neither collect nor approve, so everything after it can
  // rely on `one`.
  const one = collectionFor(user, data.collectionId)
  const order = orders.get(one.orderCode)!
  const site = siteOf(order)
  // A collection from the site's own stock has no warehouse, and the fields about warehouse and
  // manager are then empty.
  const warehouse = warehouses.get(one.warehouseId)
  const manager = warehouse && users.get(warehouse.managerId)
  const free = freeTo(one)
  return {
    auditState: one.auditState,
    projectName: projectOf(order).projectName,
    demandNetworkName: site.networkName,
    networkNo: site.networkNo,
    taskNo: one.orderCode,
    warehouseName: warehouse?.warehouseName ?? '',
    managerMode: warehouse ? '托管' : '',
    address: warehouse?.address ?? '',
    userName: manager?.name ?? '',
    phone: manager?.phone ?? '',
    userAccount: manager?.userAccount ?? '',
    rejectRemark: one.rejectRemark,
    submitTime: one.submitTime,
    ...partnerOf(order.projectCode),
    detailList: one.lines.map(({ materialNo, count, serialNo, fileId, free: then }) => {
      // The available number depends on the line. A single device shows 1. A model shows the
      // present number until the approval, and afterwards the one saved at submission: if 8 were
      // free then and 5 are now, an approved collection still shows 8.
      const { productName, productModel } = modelOf(materialNo)!
      return {
        materialNo,
        productName,
        productModel,
        thisCount: count,
        canCollectionCount: serialNo
          ? 1
          : one.auditState === AUDIT.passed
            ? then
            : (free.get(materialNo) ?? 0),
        ...(serialNo && { productSerialNum: serialNo }),
        ...(fileId && { fileId }),
      }
    }),
  }
})

on(getWaitCollectionProductList, ({ data, user }): ProductGroup[] => {
  const one = collectionFor(user, data.collectionId)
  const free = freeTo(one)
  const groups = new Map<string, ProductGroup>()
  // Going through the range rather than the stock gives groups and models the range's order, since
  // a Map keeps the order of insertion.
  for (const model of RANGE) {
    const canCollectionCount = free.get(model.sapCode) ?? 0
    // Skipped before the group is created, so no group appears without models.
    if (!canCollectionCount) continue
    const productName = groupOf(model)
    const group = groups.get(productName) ?? { productName, productCount: 0, modelList: [] }
    groups.set(productName, group)
    // The sum over the group's models: two models with 3 and 5 available give 8.
    group.productCount += canCollectionCount
    group.modelList.push({
      materialNo: model.sapCode,
      productName: model.productName,
      productModel: model.productModel,
      canCollectionCount,
    })
  }
  return [...groups.values()]
})

on(collectionCheckSerialNum, ({ data, user }) => {
  const one = collectionFor(user, data.collectionId)
  // `collectionFor` also lets the warehouse's manager in, but he may not add products. After
  // submission nobody can, until a rejection.
  if (!collects(one, user) || !isEditable(one)) refuse('该领用单现在不能添加产品')
  const serialNo = String(data.productSerialNum).trim()
  // `deviceFor` refuses a device that is elsewhere, taken by another collection or no longer free.
  // The check adds no line to the collection; that happens on submission, which checks each device
  // again.
  const { sapCode: materialNo, productName, productModel } = modelOf(deviceFor(one, serialNo))!
  return {
    materialNo,
    productSerialNum: serialNo,
    productName,
    productModel,
    qvxFlag: '1',
    scanState: '01',
    canCollectionCount: 1,
  }
})

on(submitCollection, ({ data, user }) => {
  const one = collectionFor(user, data.collectionId)
  // Being allowed to see the collection isn't enough, since its approver can see it too.
  if (!collects(one, user)) refuse('您不是该领用单的领用人')
  // The user's id is kept as the submitter, who may be a colleague of the engineer, so that
  // `judge` can inform both. Without a warehouse the submission also completes the collection at
  // once.
  submit(one, user.id, data)
})

on(collectionApproval, ({ data, user }) => {
  const one = collectionFor(user, data.collectionId)
  if (!approves(one, user)) refuse('您不是该仓库的管理员，不能审批')
  // Only the number 1 approves; any other value rejects. `judge` itself refuses a collection that
  // isn't waiting, so a second decision can't replace the first.
  judge(one, data.approvalResult === 1, data.rejectRemark)
})

// ---- Transfers ----

on(getAppAllocationInfo, ({ data, user }) => {
  // A transfer is seen from one of its two ends, and this flag decides which record, name and
  // state the answer shows.
  const isOut = Number(data.isOut) === 1
  const one = transferFor(user, data.allocationId, isOut)
  // The receiving end, whichever side asks, because the sender needs the contact too.
  const receiver = users.get(atEnd(one, false))!
  // The record of the asked side is missing until that side has acted, which gives a `taskState`
  // of 0.
  const done = isOut ? one.out : one.in
  // Shipping details come from the sending record even for the receiver. The types start at 1, so
  // type 1 is `CARRIERS[0]`, and the default 0 finds no carrier and gives an empty name.
  const { logisticType = 0, logisticNumber = '', outTime = '' } = one.out ?? {}
  return {
    demandNetworkName: warehouseNameOf(isOut ? one.from : one.to),
    outDemandNetworkName: warehouseNameOf(one.from),
    receiveContract: receiver.name,
    receivePhone: receiver.phone,
    receiveAddress: addressOf(one.to),
    reason: one.reason,
    detailList: one.lines.map(({ materialNo, count }) => {
      const { productName, productModel } = modelOf(materialNo)!
      return { productName, productModel, count }
    }),
    taskState: done ? 1 : 0,
    outRemark: done?.remark ?? '',
    fileList: (done?.files ?? []).map((fileId) => ({ fileId })),
    logisticType,
    logisticTypeName: CARRIERS[logisticType - 1] ?? '',
    logisticNumber,
    outTime,
    signFile: (!isOut && one.in?.signFile) || '',
    ...partnerOf(one.projectCode),
  }
})

/**
 * A place is either a warehouse id or the network number of a site, so the warehouses are tried
 * first.
 */
function addressOf(place: string): string {
  const warehouse = warehouses.get(place)
  if (warehouse) return warehouse.address
  // `siteOf` expects an order but gets only the network number here. This holds as long as it
  // reads nothing else from the order.
  const { area, address } = siteOf({ networkNo: place } as never)
  return area.join('') + address
}

on(submitAllocation, ({ data, user }) => {
  // The same flag picks the side for `transferFor` and the action below, so the two must be kept
  // in step: 1 dispatches, anything else receives.
  const one = transferFor(user, data.allocationId, data.isOut === 1)
  if (data.isOut === 1) dispatch(one, data)
  else receive(one, data)
})

// ---- Stock-takes ----

on(getAppInventoryInfo, ({ data, user }) => {
  const one = stockTakeFor(user, data.feedbackId)
  // Keyed by the id of the row, and each row must have an entry, because the answer reads it
  // without a fallback.
  const expected = expectedOf(one)
  // One stock-take can cover several places. Each is listed once, in the order in which the rows
  // first mention it.
  const places = [...new Set(one.rows.map(({ place }) => place))]
  return {
    inventoryName: one.inventoryName,
    createUser: one.creator,
    lastTime: date(one.lastTime, 'yyyy-MM-dd hh:mm'),
    feedbackState: one.feedbackState,
    feedbackTime: one.feedbackTime,
    rejectReason: one.rejectReason,
    remark: one.remark,
    fileIdList: one.files,
    detailList: places.map((place) => {
      // Read once for each place and used for its rows. The limit in `canCollectionCount` is the
      // entered number, but never below what was counted: 10 entered and 12 counted give 12, and
      // 10 if nothing is counted yet.
      const stock = stockAt(place)
      return {
        demandNetworkName: warehouseNameOf(place),
        detailList: one.rows
          .filter((row) => row.place === place)
          .map(({ id, materialNo, counted }) => ({
            id,
            productName: modelOf(materialNo)!.productName,
            productModel: modelOf(materialNo)!.productModel,
            expectedCount: expected.get(id)!,
            remainingCount: counted,
            canCollectionCount: Math.max(stock.get(materialNo)?.entered ?? 0, counted ?? 0),
          })),
      }
    }),
  }
})

// `stockTakeFor` runs first, so if it refuses, no feedback is recorded.
on(submitManagerFeedback, ({ data, user }) => feedBack(stockTakeFor(user, data.feedbackId), data))
