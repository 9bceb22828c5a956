/** The hours and end time that are entered when a task is submitted. */
import type { Finish } from '@/api/records/project'
import { messageOf } from '@/lib/load'
import { showOnlyText } from '@/platform/feedback'

export const noFinish = (): Finish => ({ realityHours: '', realityEndTime: '', remark: '' })

/** What is still missing, as a text for the user. */
export function missingIn({ realityHours, realityEndTime }: Finish): string | undefined {
  if (!String(realityHours).trim()) return '请输入实际完成工时！'
  if (!realityEndTime) return '请输入实际完成时间！'
}

/** Shows an error, and that the user's content is still on the phone. */
export const showKeptError = (error: unknown): void =>
  showOnlyText(`${messageOf(error, '网络异常').replace(/[!！。]$/, '')}，内容已保存在手机`, 3)
