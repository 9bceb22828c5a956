import type { IconName } from '@/ui/icons'

/**
 * The result of the server's photo check: "1" passed, "2" retake it, "3" at risk, "4" still running, "" not checked.
 */
export type CheckState = '' | '1' | '2' | '3' | '4'

export interface PhotoCheck {
  result: CheckState
  problemType?: string
  problemDesc?: string
  suggestion?: string
}

export const CHECK: Partial<
  Record<CheckState, { text: string; icon: IconName; kind: 'success' | 'danger' | 'warning' | 'plain' }>
> = {
  1: { text: '通过', icon: 'done', kind: 'success' },
  2: { text: '需重拍', icon: 'clear', kind: 'danger' },
  3: { text: '有整改风险', icon: 'alert', kind: 'warning' },
  4: { text: '检查中...', icon: 'loading', kind: 'plain' },
}
