import type { ContentKind } from '@/api/records/content'

/** What people write for each other, in the order of all tabs. */
export const KINDS: { value: ContentKind; label: string }[] = [
  { value: '0', label: '动态' },
  { value: '1', label: '问答' },
  { value: '2', label: '视频' },
  { value: '5', label: '资料' },
  { value: '3', label: '课程' },
]
