import { CONTENT } from '@/api/records/content'
import { open } from '@/platform/pages'

/** The fields that open a post. Which of them are needed depends on its kind. */
export interface Opened {
  informationNo?: string
  packageNo?: string
  courseReleaseId?: string
  /** Only if the single course is known, and not just its release. */
  courseId?: string
  isPac?: string
}

/** Opens the page of a post or course. `kind` is one of `CONTENT`. */
export function openContent(kind: string, record: Opened): void {
  const { informationNo = '', packageNo = informationNo, courseReleaseId = '', courseId: id, isPac } = record
  if (kind === CONTENT.dataPackage) open('pages/page/ecologicalCommunity/dataDetail', { packageNo })
  else if (kind === CONTENT.film)
    open('pages/page/knowledge/videoDetailOfFile', { informationNo, type: CONTENT.film })
  else if (kind !== CONTENT.course)
    open('pages/page/knowledge/articleDetailOfFile', { informationNo, type: kind })
  else if (id) open('pages/page/ecologicalCommunity/courseDetail', { courseReleaseId, id, isPac })
  else open('pages/page/ecologicalCommunity/courseIntroduce', { courseReleaseId })
}
