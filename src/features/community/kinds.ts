import { CONTENT, type ContentKind } from '@/api/records/content'

/** The kinds of posts, in the order of all tabs. */
export const KINDS: { value: ContentKind; label: string }[] = [
  { value: CONTENT.article, label: '动态' },
  { value: CONTENT.question, label: '问答' },
  { value: CONTENT.film, label: '视频' },
  { value: CONTENT.dataPackage, label: '资料' },
  { value: CONTENT.course, label: '课程' },
]
