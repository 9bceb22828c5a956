import { open } from '@/platform/pages'

/** What is needed of a record to open it; which of these, its kind says. */
export interface Opened {
  informationNo?: string
  packageNo?: string
  courseReleaseId?: string
  /** Of a course that is known itself, not only its release. */
  courseId?: string
  isPac?: string
}

/** Opens the page of an article ("0"), a question ("1"), a film ("2"), a course ("3") or a data package ("5"). */
export function openContent(kind: string, record: Opened): void {
  const { informationNo = '', packageNo = informationNo, courseReleaseId = '', courseId: id, isPac } = record
  if (kind === '5') open('pages/page/ecologicalCommunity/dataDetail', { packageNo })
  else if (kind === '2') open('pages/page/knowledge/videoDetailOfFile', { informationNo, type: '2' })
  else if (kind !== '3') open('pages/page/knowledge/articleDetailOfFile', { informationNo, type: kind })
  else if (id) open('pages/page/ecologicalCommunity/courseDetail', { courseReleaseId, id, isPac })
  else open('pages/page/ecologicalCommunity/courseIntroduce', { courseReleaseId })
}
