import type { Finish } from '@/api/records/project'

export const noFinish = (): Finish => ({ realityHours: '', realityEndTime: '', remark: '' })

/** What is still missing, in words for the user. */
export function openIn({ realityHours, realityEndTime }: Finish): string | undefined {
  if (!String(realityHours).trim()) return '请输入实际完成工时！'
  if (!realityEndTime) return '请输入实际完成时间！'
}
