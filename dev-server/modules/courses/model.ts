import type { CourseCategory, LessonKind, Question } from '../../../src/api/records/learning'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection } from '../../store'

/** A film or a text, with its length in seconds. */
export interface Lesson {
  id: string
  kind: LessonKind
  name: string
  code: string
  seconds: number
}

export interface CourseOf {
  id: string
  name: string
  introduction: string
  lessons: Lesson[]
}

export interface Asked extends Question {
  /** The ids of the correct options, joined by ",". */
  right: string
  why: string
}

export interface ExamOf {
  id: string
  name: string
  questions: Asked[]
  /** The number of attempts. */
  tries: number
  /** The time from which the exam can be taken. */
  opens?: number
}

/** A course or a weekly exam that the maker has published. */
export interface Release {
  id: string
  name: string
  introduction: string
  categoryId: string
  /** Contains "1" for a special topic, and "2" for a new one. */
  level: string
  cover: string
  authors: string[]
  courses: CourseOf[]
  exam?: ExamOf
  /** The certificate for passing the exam. */
  certificate?: { domainId: string; basic: boolean; months: number }
  /** The place and time, if it isn't an online course. */
  place?: { address: string; begin: number; end: number; applyUntil: number; quota: number }
  /** The week of a weekly exam, and the ids of those who must take it. */
  weekly?: { begin: number; end: number; for: string[] }
  must?: boolean
  circleNo?: string
  time: number
}

export const releases = collection<Release>('courseReleases')

export const CATEGORIES: CourseCategory[] = (
  [
    ['1', '产品安装', '视频监控', '门禁通行', '停车管理'],
    ['2', '安全作业', '高处作业', '用电安全'],
    ['3', '服务规范', '上门服务', '验收交付'],
    ['4', '软件调试', '平台配置', '网络调试'],
    ['5', '经营提升', '团队管理', '报价与成本'],
  ] as const
).map(([categoryId, categoryName, ...children]) => ({
  categoryId,
  categoryName,
  children: children.map((name, index) => ({ categoryId: `${categoryId}${index + 1}`, categoryName: name })),
}))

export const DOMAINS = ['基础认证', '安装能力', '调试能力', '现场管理'].map((certDomainName, index) => ({
  certDomainId: String(index + 1),
  certDomainName,
}))

/**
 * The published courses. Weekly exams aren't among them: only the people who must take them see them, in a list of
 * their own.
 */
export const offered = (): Release[] =>
  releases.filter((one) => !one.weekly && one.time <= now()).sort((a, b) => b.time - a.time)

export const certificates = (): Release[] => offered().filter((one) => one.certificate)

export const releaseAt = (id: unknown): Release =>
  releases.get(String(id ?? '')) ?? refuse('该课程不存在或已下架')

export const releaseOfCourse = (courseId: string): Release | undefined =>
  releases.find((one) => one.courses.some(({ id }) => id === courseId))

export const releaseOfExam = (examId: string): Release & { exam: ExamOf } =>
  (releases.find((one) => one.exam?.id === examId) as (Release & { exam: ExamOf }) | undefined) ??
  refuse('该考试不存在或已下架')
