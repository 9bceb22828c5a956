/*
 * Creates the video devices of one provider and three sample reports about failed bindings. The
 * reports refer to the devices by the ids generated here and to a work order of the engineer, so
 * their seed runs after the devices, work orders and people exist.
 */
import { HOUR } from '../../../src/lib/time'
import { seed } from '../../scenarios'
import { at, now } from '../../clock'
import { users, who } from '../../who'
import { STAFF } from '../people'
import { workOrders } from '../workorders/model'
import { bindingReports, devices, type BindingReport } from './model'

const NAMES = [
  '观澄 移动布控球 A3（星湖街仓库）',
  '观澄 便携摄像机 P1-07',
  '观澄 便携摄像机 P1-12',
  '观澄 执法记录仪 R2-03',
  '观澄 移动布控球 A3（昆山片区备用，充电后使用）',
]

seed('devices', ['accounts'], () => {
  const supplierId = users.get('100001')!.supplierId
  // Ids run from 70001 to 70005, and the numbers rise by 17: GC26001180, GC26001197 and so on.
  NAMES.forEach((deviceName, index) =>
    devices.add({
      deviceId: `7000${index + 1}`,
      deviceNo: `GC2600${1180 + index * 17}`,
      deviceName,
      supplierId,
    }),
  )
})

/** Reports of an engineer about devices that he couldn't bind: waiting, accepted and refused. */
seed('bindingReports', ['devices', 'workorders', 'people'], () => {
  const engineer = who('13900000001')!
  // Takes the engineer's last work order in the collection; the `!` relies on the earlier seeds
  // having given him at least one.
  const work = workOrders.all().findLast(({ operatorId }) => operatorId === engineer.id)!
  const REPORTS = [
    ['扫码后提示“设备已绑定其他订单”，原订单上周已经完工。', '1', ''],
    [
      '设备离线，重启两次后仍无法搜索到，现场手机信号正常，已更换电源并靠近路由器再次尝试。',
      '2',
      '请先升级设备固件，再重新绑定。',
    ],
    ['铭牌磨损，序列号看不清。', '0', ''],
  ] as const
  REPORTS.forEach(([abnormalDes, abnormalState, remark], index) => {
    // The first report lies three steps back and the last one a single step, so they are in order
    // of time.
    const time = now() - (REPORTS.length - index) * 7_200_000
    // Built for each report but added only to those already decided; the waiting one must have no
    // review.
    const reviewed = { time: time + HOUR, by: STAFF.assistant.name, remark }
    at(time, () =>
      bindingReports.add({
        orderCode: work.orderCode,
        workOrderId: work.id,
        deviceId: `7000${index + 1}`,
        userId: engineer.id,
        abnormalDes,
        abnormalState,
        time,
        ...(abnormalState !== '0' && { reviewed }),
      } as BindingReport),
    )
  })
})
