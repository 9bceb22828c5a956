import {
  LEARN,
  type CourseFile,
  type CourseOfPackage,
  type LearnState,
} from '../../../src/api/records/learning'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { collection } from '../../store'
import type { CourseOf, Lesson, Release } from './model'

/** The progress of users in their courses. */

const learned = collection<{ id: string; userId: string; seconds: number; time: number }>('learned')
const signUps = collection<{ id: string; userId: string; releaseId: string; time: number }>('courseSignUps')

const idOf = (userId: string, of: string) => `${userId} ${of}`

export function learn(userId: string, lesson: Lesson, seconds: number): void {
  const id = idOf(userId, lesson.id)
  const before = learned.get(id)?.seconds ?? 0
  learned.add({ id, userId, seconds: Math.min(lesson.seconds, before + seconds), time: now() })
}

/** The film counts as finished a little before its end, since players don't always report the last second. */
const isDone = ({ seconds }: Lesson, spent: number) => spent >= seconds - Math.max(1, seconds * 0.05)

export function lessonShown(lesson: Lesson, userId?: string): CourseFile {
  const spent = userId ? (learned.get(idOf(userId, lesson.id))?.seconds ?? 0) : 0
  return {
    attachId: lesson.id,
    attachType: lesson.kind,
    attachName: lesson.name,
    attachCode: lesson.code,
    duration: lesson.seconds,
    learnTime: isDone(lesson, spent) ? lesson.seconds : Math.floor(spent),
  }
}

const stateOf = (files: { duration: number; learnTime: number }[]): LearnState =>
  files.every((one) => one.learnTime >= one.duration)
    ? LEARN.done
    : files.some((one) => one.learnTime)
      ? LEARN.begun
      : LEARN.toBegin

export function courseShown({ id, name, lessons }: CourseOf, userId?: string): CourseOfPackage {
  const files = lessons.map((lesson) => lessonShown(lesson, userId))
  const sum = (key: 'duration' | 'learnTime') => files.reduce((total, file) => total + file[key], 0)
  return {
    courseId: id,
    courseName: name,
    learnState: stateOf(files),
    duration: sum('duration'),
    learnTime: sum('learnTime'),
  }
}

const coursesShown = ({ courses }: Release, userId?: string) => courses.map((one) => courseShown(one, userId))

/** The state of a course for a user. A course at a place is finished when its time is over. */
export const learnStateOf = (release: Release, userId?: string): LearnState =>
  release.place
    ? release.place.end < now()
      ? LEARN.done
      : LEARN.toBegin
    : stateOf(coursesShown(release, userId))

/** The end of a course as "yyyy-MM-dd HH:mm:ss"; empty if it has none. */
export function endOf({ place, weekly }: Release): string {
  const end = place?.end ?? weekly?.end
  return end ? date(end) : ''
}

/** The progress from 0 to 100. */
export function progressOf(release: Release, userId: string): number {
  const files = coursesShown(release, userId)
  const whole = files.reduce((sum, one) => sum + one.duration, 0)
  return whole ? Math.round((files.reduce((sum, one) => sum + one.learnTime, 0) / whole) * 100) : 100
}

export const hasSignedUp = (userId: string | undefined, releaseId: string): boolean =>
  !!userId && !!signUps.get(idOf(userId, releaseId))

export const signUp = (userId: string, releaseId: string): void =>
  void signUps.add({ id: idOf(userId, releaseId), userId, releaseId, time: now() })

export const signedUpFor = (releaseId: string): number =>
  signUps.filter((one) => one.releaseId === releaseId).length

/** The courses for which the user has signed up, the newest first. */
export const learnedBy = (userId: string): string[] =>
  signUps
    .filter((one) => one.userId === userId)
    .sort((a, b) => b.time - a.time)
    .map(({ releaseId }) => releaseId)

export const hasLearned = (userId: string): boolean => !!learned.find((one) => one.userId === userId)
