import type { DeviceState, PointRow } from '@/api/records/sop'
import { missingOf, readItems } from '@/features/task-forms'
import { messageOf } from '@/lib/load'

/** The rules for an order's points: warnings, and allowed names. */

const FRAME = '车架号'

/** The warning on a point's card: something is wrong with its form or its device. */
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

/** The vehicle's frame number, which identifies its device. */
export const frameNumber = ({ templateInfo }: PointRow): string =>
  String(readItems(templateInfo).findLast(({ title }) => title === FRAME)?.feedback ?? '').trim()

export interface DeviceLine {
  label: string
  value: string
  bad?: boolean
}

/** The data of a device, without those that are missing. */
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

/** Splits a text into names, one for each line, without empty lines; or says why they aren't allowed. */
export function namesIn(text: string): { names: string[]; refusal?: string } {
  const names = text.split('\n').filter((line) => line.trim())
  if (!names.length) return { names, refusal: '输入内容不能为空！' }
  const refusal = names.some((name) => name.length > LONGEST) ? '每行最多10个字符，请检查！' : undefined
  return { names, refusal }
}

/** Why a name isn't allowed, or an empty text. */
export const refusalOf = (name: string): string =>
  !name.trim() ? '输入内容不能为空！' : name.length > LONGEST ? '最多10个字符，请检查！' : ''
