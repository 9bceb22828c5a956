import type { DeviceState, PointRow } from '@/api/records/sop'
import { missingOf, readItems } from '@/features/task-forms'
import { messageOf } from '@/lib/load'

/** The rules of an order's points: what their cards warn of, and which names they can have. */

const FRAME = '车架号'

/** What is wrong with a point's own form, or with the device that stands behind it. */
export function troubleOf(point: PointRow): string {
  const { interfaceStatue, interfaceErrorResult, templateInfo, recordCount, autoQualityState } = point
  const open = '基本信息：请填写'
  if (!interfaceStatue) return templateInfo ? open : ''
  if (interfaceStatue === '0') {
    if (interfaceErrorResult) return `基本信息：${interfaceErrorResult}`
    try {
      return !templateInfo || missingOf(readItems(templateInfo)).length ? open : ''
    } catch (error) {
      return `基本信息：${messageOf(error)}`
    }
  }
  if (interfaceStatue !== '1') return ''
  if (!Number(recordCount)) return '设备状态：请同步设备状态'
  return autoQualityState && String(autoQualityState) !== '1' ? '设备状态：状态有误，请重试' : ''
}

/** The number by which a vehicle's device is known. */
export const frameNumber = ({ templateInfo }: PointRow): string =>
  String(readItems(templateInfo).findLast(({ title }) => title === FRAME)?.feedback ?? '').trim()

export interface DeviceLine {
  label: string
  value: string
  bad?: boolean
}

/** What a device has told, as far as it has. */
export function deviceLines(state: DeviceState): DeviceLine[] {
  const sound = (good: string, bad: string) => (code: number | string) =>
    Number(code) ? { value: good } : { value: bad, bad: true }
  const said = (value: number | string) => ({ value: String(value) })
  const working = sound('正常', '异常')
  const LINES: [keyof DeviceState, string, (code: number | string) => Omit<DeviceLine, 'label'>][] = [
    [
      'autoQualityState',
      '自动质检状态',
      (code) => (Number(code) === 1 ? { value: '通过' } : { value: '未通过', bad: true }),
    ],
    ['fistLoginTime', '首次登录时间', said],
    ['lastReportTime', '最新上报时间', said],
    ['sdCardInitState', 'SD卡初始化状态', working],
    ['sdCardReadAndWriteState', 'SD卡读写状态', working],
    ['adasVideotapeState', 'ADAS录像状态', working],
    ['dmsVideotapeState', 'DMS录像状态', working],
    ['rvcVideotapeState', 'RVC录像状态', working],
    ['gpsState', 'GPS信号状态', sound('有', '无')],
    [
      'gnssWorkState',
      'GNSS工作状态',
      (code) =>
        Number(code) === 0 ? { value: '正常' } : { value: { 1: '断开', 2: '短路' }[code] ?? '', bad: true },
    ],
  ]
  return LINES.flatMap(([field, label, read]) => {
    const code = state[field]
    return code == null || code === '' ? [] : [{ label, ...read(code) }]
  })
}

const LONGEST = 10

/** The names in a text of one line each, or why they can't be taken. Empty lines name nothing. */
export function namesIn(text: string): { names: string[]; refusal?: string } {
  const names = text.split('\n').filter((line) => line.trim())
  if (!names.length) return { names, refusal: '输入内容不能为空！' }
  const refusal = names.some((name) => name.length > LONGEST) ? '每行最多10个字符，请检查！' : undefined
  return { names, refusal }
}

/** Why a point can't be called so. */
export const refusalOf = (name: string): string =>
  !name.trim() ? '输入内容不能为空！' : name.length > LONGEST ? '最多10个字符，请检查！' : ''
