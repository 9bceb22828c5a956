import type { CertificateItem, CourseItem, ExamState, LearnState } from '@/api/records/learning'
import { browse } from '@/features/social'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'

type TagKind = 'plain' | 'primary' | 'success' | 'warning' | 'danger'
export interface Mark {
  text: string
  kind: TagKind
}

export const LEARN_STATES: Record<LearnState, Mark> = {
  2: { text: '待开始', kind: 'plain' },
  0: { text: '进行中', kind: 'warning' },
  1: { text: '已完成', kind: 'success' },
}
export const EXAM_STATES: Record<ExamState['state'], Mark> = {
  1: { text: '待考试', kind: 'plain' },
  3: { text: '未通过', kind: 'warning' },
  4: { text: '已通过', kind: 'success' },
}

/** What stands on a course's cover. */
export const levelsOf = (courseLevel?: string | null): string[] => [
  ...(courseLevel?.includes('1') ? ['专题'] : []),
  ...(courseLevel?.includes('2') ? ['上新'] : []),
]

/** "3 分钟", "40 秒" */
export const sayLength = (seconds: number): string =>
  seconds < 60 ? `${Math.round(seconds)} 秒` : `${Math.round(seconds / 60)} 分钟`

export const percentOf = ({ learnTime, duration }: { learnTime: number; duration: number }): number =>
  duration ? Math.min(100, Math.floor((learnTime / duration) * 100)) : 100

/** Whoever hasn't agreed that the community keeps what he looks at is asked first. */
export function openCourse(
  { courseReleaseId, courseType }: Pick<CourseItem, 'courseReleaseId'> & Partial<CourseItem>,
  opened?: () => void,
): void {
  const name = courseType === '2' ? 'courseOffline' : 'courseIntroduce'
  void browse(courseReleaseId, () => {
    open(`pages/page/ecologicalCommunity/${name}`, { courseReleaseId })
    opened?.()
  })
}

export const openCertificate = (id: string): void =>
  void browse(id, () => open('pages/page/knowledge/curriculumDetail', { id }))

/** Opens an exam, or says why it can't be taken now. */
export function openExam(exam: Pick<ExamState, 'examId' | 'ableToExam' | 'unableToExamReason'>): void {
  if (exam.ableToExam) open('pages/page/knowledge/introExamination', { id: exam.examId })
  else showOnlyText(exam.unableToExamReason || '暂时不能参加考试')
}

export const CERTIFICATE_STATES: Record<CertificateItem['state'], Mark> = {
  0: { text: '未开始', kind: 'plain' },
  1: { text: '学习中', kind: 'warning' },
  2: { text: '已获得', kind: 'success' },
  3: { text: '已过期', kind: 'danger' },
}

export const WEEKLY_STATES = { 1: 'primary', 3: 'warning', 4: 'success', 5: 'plain' } as const
