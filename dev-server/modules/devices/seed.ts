import { seed } from '../../scenarios'
import { users } from '../../who'
import { devices } from './model'

const NAMES = [
  '观澄 移动布控球 A3（星湖街仓库）',
  '观澄 便携摄像机 P1-07',
  '观澄 便携摄像机 P1-12',
  '观澄 执法记录仪 R2-03',
  '观澄 移动布控球 A3（昆山片区备用，充电后使用）',
]

seed('devices', ['accounts'], () => {
  const supplierId = users.get('100001')!.supplierId
  NAMES.forEach((deviceName, place) =>
    devices.add({
      deviceId: `7000${place + 1}`,
      deviceNo: `GC2600${1180 + place * 17}`,
      deviceName,
      supplierId,
    }),
  )
})
