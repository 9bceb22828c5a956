import {
  CERTIFICATE,
  COURSE,
  EXAM,
  LEARN,
  type CertificateItem,
  type CourseItem,
  type ExamState,
  type LearnState,
} from '@/api/records/learning'
import { browse } from '@/features/social'
import { thisMinute } from '@/lib/day'
import { showOnlyText } from '@/platform/feedback'
import { open } from '@/platform/pages'

export const LEARN_STATES: Record<LearnState, string> = {
  [LEARN.toBegin]: '待开始',
  [LEARN.begun]: '进行中',
  [LEARN.done]: '已完成',
}
export const EXAM_STATES: Record<ExamState['state'], string> = {
  [EXAM.open]: '待考试',
  [EXAM.failed]: '未通过',
  [EXAM.passed]: '已通过',
}

const isPast = (time: string) => !!time && +new Date(time.replace(' ', 'T')) < thisMinute()

/** The label of a course's state; undefined if there is nothing to say. */
export function markOf(
  course: Pick<CourseItem, 'courseType' | 'learnState' | 'endTime' | 'isApply'>,
): string | undefined {
  const { courseType, learnState, endTime, isApply } = course
  const atPlace = courseType === COURSE.atPlace
  if (isPast(endTime) && (atPlace || learnState !== LEARN.done)) return '已结束'
  if (atPlace) return isApply === '1' ? '已报名' : undefined
  return learnState === LEARN.toBegin ? undefined : LEARN_STATES[learnState]
}

/** The labels on the cover of a course. */
export const levelsOf = (courseLevel?: string | null): string[] => [
  ...(courseLevel?.includes('1') ? ['专题'] : []),
  ...(courseLevel?.includes('2') ? ['上新'] : []),
]

/** "3 分钟", "40 秒" */
export const sayLength = (seconds: number): string =>
  seconds < 60 ? `${Math.round(seconds)} 秒` : `${Math.round(seconds / 60)} 分钟`

export const percentOf = ({ learnTime, duration }: { learnTime: number; duration: number }): number =>
  duration ? Math.min(100, Math.floor((learnTime / duration) * 100)) : 100

/** Opens a course. The user's consent to the browsing history is asked first. */
export function openCourse({
  courseReleaseId,
  courseType,
}: Pick<CourseItem, 'courseReleaseId'> & Partial<CourseItem>): void {
  const name = courseType === COURSE.atPlace ? 'courseOffline' : 'courseIntroduce'
  void browse(courseReleaseId, () => open(`pages/page/ecologicalCommunity/${name}`, { courseReleaseId }))
}

export const openCertificate = (id: string): void =>
  void browse(id, () => open('pages/page/knowledge/curriculumDetail', { id }))

/** Opens an exam, or says why it can't be taken. */
export function openExam(exam: Pick<ExamState, 'examId' | 'ableToExam' | 'unableToExamReason'>): void {
  if (exam.ableToExam) open('pages/page/knowledge/introExamination', { id: exam.examId })
  else showOnlyText(exam.unableToExamReason || '暂时不能参加考试')
}

/** Opens the feedback page with a request for another attempt, which the maker's staff reads. */
export const askForTry = ({ examName }: Pick<ExamState, 'examName'>): void =>
  void open('pages/page/knowledge/myProblem', { text: `申请再考一次“${examName}”，考试次数已用完。` })

export const CERTIFICATE_STATES: Record<CertificateItem['state'], string> = {
  [CERTIFICATE.toBegin]: '未开始',
  [CERTIFICATE.begun]: '学习中',
  [CERTIFICATE.held]: '已获得',
  [CERTIFICATE.over]: '已过期',
}
