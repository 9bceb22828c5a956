import type { WatermarkItem } from '@/api/records/camera'
import type { PlaceAddress } from '@/platform/location'
import { now } from '@/lib/time'
import { saysPosition } from '../record'

/** Names of lines that only the app itself may use. */
const reserved = new Set(
  '标题 时间 日期 时分 年月日 详细时间 时刻 地点 地址 经纬度 服务地址 用户 当前用户 登录用户 当前登录用户 编号 自动编号 任务名称 工序名称 固定文本 固定信息 自定义内容'.split(
    ' ',
  ),
)
export const isReserved = (name: string): boolean => reserved.has(name.trim())

/** Why a line can't have this name; undefined if it can. `others`: the names of the other lines. */
export function nameProblem(title: string, others: string[]): string | undefined {
  const name = title.trim()
  if (!name) return '请输入自定义标题'
  if (isReserved(name)) return `"${name}" 为系统保留字段名`
  if (others.some((other) => other.trim() === name)) return `标题"${name}"与水印中已有字段重名`
}

/** The view that opens after a tap on a line; kinds that aren't listed have no settings. */
export type View = 'main' | 'colours' | 'fixed' | 'number' | 'custom' | 'time' | 'address'
const views: Partial<Record<number, View>> = {
  // A common name such as 验收人, whose text the user writes.
  0: 'custom',
  2: 'fixed',
  3: 'address',
  4: 'address',
  5: 'time',
  6: 'time',
  7: 'time',
  8: 'custom',
  9: 'custom',
  10: 'address',
  11: 'number',
  12: 'time',
}
export const viewOf = (item: WatermarkItem): View =>
  (!saysPosition(item) && views[Number(item.dataType)]) || 'main'

/** Whether the user can rename the line. */
export const isOwnLine = ({ canUpdate }: WatermarkItem): boolean =>
  canUpdate == null || Number(canUpdate) === 1

/** Breaks a text into lines of ten characters. */
export const inTens = (text: string): string =>
  text
    .split('\n')
    .map((line) => line.replaceAll(/.{10}(?=.)/gsu, '$&\n'))
    .join('\n')

/** The options in a text that aren't in the list yet. */
export const newOptions = (text: string, known: string[]): string[] => [
  ...new Set(
    text
      .split('\n')
      .map((line) => line.trim().slice(0, 10))
      .filter((line) => line && !known.includes(line)),
  ),
]

/** The time in a text. Parts that the text doesn't contain are taken from now. */
export function momentIn(text = ''): number {
  const today = new Date(now())
  const day = /(\d{4})-(\d{1,2})-(\d{1,2})(?:\s+(\d{1,2}):(\d{1,2}))?/.exec(text)
  const short = /(\d{1,2})-(\d{1,2})\s+(\d{1,2}):(\d{1,2})/.exec(text)
  const hour = /(\d{1,2}):(\d{1,2})/.exec(text)
  const at = (year: number, month: number, date: number, hours: unknown, minutes: unknown) =>
    +new Date(year, month, date, Number(hours), Number(minutes))
  if (day) {
    const [, year, month, date, hours = today.getHours(), minutes = today.getMinutes()] = day
    return at(Number(year), Number(month) - 1, Number(date), hours, minutes)
  }
  if (short) return at(today.getFullYear(), Number(short[1]) - 1, Number(short[2]), short[3], short[4])
  if (hour) return at(today.getFullYear(), today.getMonth(), today.getDate(), hour[1], hour[2])
  return +today
}

/** Splits an address into its parts. */
export function parseAddressString(text: string, poiName: string): Partial<PlaceAddress> {
  let rest = text
  const take = (shape: RegExp) => {
    const found = shape.exec(rest)?.[0] ?? ''
    rest = rest.slice(found.length)
    return found
  }
  const province = take(/^(北京市|上海市|天津市|重庆市|[^市]{2,3}省)/u)
  const city = province.endsWith('市') ? '' : take(/^[^区县]{2,3}市/u)
  const district = take(/^[^路街道]{2,}?[区县]/u)
  return { province, city, district, street: rest, poiName }
}
