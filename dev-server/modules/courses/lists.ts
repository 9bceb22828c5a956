/** The endpoints for courses: lists, details, progress and favourites. */
import {
  checkFirstLearn,
  courseApply,
  getBoutiquePayCourse,
  getCourseCategory,
  getCourseList,
  getCoursePacDetail,
  getMustOrderCert,
  getNewCourseTwoPage,
  getOnlineCourse,
  getOnlineCourseV2,
  getPersonalCoursePage,
  addAttachLearnTime,
  changeActionState,
  collectPage,
  courseDetail,
} from '../../../src/api/courses'
import { CONTENT, type CollectedCourse } from '../../../src/api/records/content'
import {
  COURSE,
  EXAM,
  LEARN,
  type CourseItem,
  type CourseQuery,
  type MustItem,
} from '../../../src/api/records/learning'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { collection } from '../../store'
import { users, type User } from '../../who'
import { asAuthor, circles, isMember } from '../community'
import { collectedCourses, subjects } from '../content'
import { openBasics } from './certificates'
import { examState, hasPassed } from './exams'
import {
  CATEGORIES,
  offered,
  releaseAt,
  releaseOfCourse,
  releases,
  type CourseOf,
  type Release,
} from './model'
import {
  courseShown,
  endOf,
  hasLearned,
  hasSignedUp,
  learn,
  learnedBy,
  learnStateOf,
  lessonShown,
  progressOf,
  signedUpFor,
  signUp,
} from './progress'
import { openWeekly } from './weekly'

/**
 * Ids without a matching user drop out, so the result can be shorter than `authors`, or empty.
 */
const authorsOf = ({ authors }: Release, reader?: User) =>
  authors.flatMap((id) => {
    const author = users.get(id)
    return author ? asAuthor(author, reader) : []
  })

/**
 * A course at a place stays at "to begin" in these rows even after it has ended, whereas
 * learnStateOf() would call it done. `courseId` is empty for a release without courses.
 */
const rowOf = (release: Release, user?: User): CourseItem => ({
  courseReleaseId: release.id,
  courseId: release.courses[0]?.id ?? '',
  courseName: release.name,
  isPac: release.courses.length > 1 ? '1' : '0',
  courseImg: release.cover,
  courseLevel: release.level,
  courseType: release.place ? COURSE.atPlace : COURSE.onPhone,
  learnState: release.place ? LEARN.toBegin : learnStateOf(release, user?.id),
  authorList: authorsOf(release, user),
  courseNum: release.courses.length,
  learnNum: signedUpFor(release.id),
  beginTime: release.place ? date(release.place.begin) : '',
  address: release.place?.address ?? '',
  endTime: endOf(release),
  isApply: hasSignedUp(user?.id, release.id) ? '1' : '0',
})

/**
 * Cuts out the page before building rows, because each row counts sign-ups and looks up authors.
 * `total` still covers everything found.
 */
const rows = (found: Release[], data: object, user?: User) => {
  const { list, total } = page(found, data)
  return { list: list.map((one) => rowOf(one, user)), total }
}

/** Whether a course matches the filters. A category includes its subcategories. */
const fits = ({ categoryId = '', keyword = '', circleNo = '' }: Partial<CourseQuery>) => {
  // Category ids work as prefixes: "1" finds "11" and "13", and an empty id finds them all. The
  // keyword may stand in the release's name or in that of one of its courses, and upper and lower
  // case differ.
  const word = keyword.trim()
  return (one: Release) =>
    one.categoryId.startsWith(categoryId) &&
    `${one.name} ${one.courses.map(({ name }) => name).join(' ')}`.includes(word) &&
    (!circleNo || one.circleNo === circleNo)
}
/**
 * Certificates are left out here, and offered() has already dropped weekly exams and releases
 * whose time is still to come.
 */
const courses = () => offered().filter((one) => !one.certificate)

on(getCourseCategory, () => CATEGORIES, { visitors: true })

/** The newest courses of a category. Those at a place come first, since they have a date. */
on(
  getCourseList,
  ({ data, user }) => {
    const found = courses().filter(fits(data))
    // A course that is running now still counts as ahead, since its end is compared. Those already
    // over appear in neither part. With two ahead, four online courses fill the six rows.
    const ahead = found.filter(({ place }) => !!place && place.end > now())
    return [...ahead, ...found.filter(({ place }) => !place)].slice(0, 6).map((one) => rowOf(one, user))
  },
  { visitors: true },
)

/** The courses that the user has started. */
on(getOnlineCourse, ({ data, user }) => {
  // The ids come from the sign-ups, newest first. An id whose release is gone yields an empty
  // list, so it disappears instead of failing.
  const begun = learnedBy(user.id)
    .flatMap((id) => releases.get(id) ?? [])
    .filter((one) => !one.place && !one.weekly && learnStateOf(one, user.id) !== LEARN.done)
  return rows(begun, data, user)
})

/**
 * `user` is optional because visitors may search too; their rows then show nothing as started or
 * signed up.
 */
const find = ({ data, user }: { data: CourseQuery; user?: User }) =>
  rows(courses().filter(fits(data)), data, user)
on(getOnlineCourseV2, find, { visitors: true })
on(getNewCourseTwoPage, find, { visitors: true })
// `level` can hold several marks, as in "1,2", so it is searched for "1" and not compared with it.
on(
  getBoutiquePayCourse,
  ({ data, user }) =>
    rows(
      courses()
        .filter(fits(data))
        .filter(({ level }) => level.includes('1')),
      data,
      user,
    ),
  { visitors: true },
)
// A leading "-" is cut from the id before it is compared with the authors. This starts from
// offered(), not courses(), so an author's certificates are listed as well.
on(
  getPersonalCoursePage,
  ({ data, user }) =>
    rows(
      offered().filter(({ authors }) => authors.includes(data.id.replace(/^-/, ''))),
      data,
      user,
    ),
  { visitors: true },
)

// ---- Mandatory courses and exams ----

function mustShown(release: Release, userId: string, itemType: MustItem['itemType'], end = 0): MustItem {
  // Progress decides the label first: 0 is waiting, 1 to 99 is under way. At 100 the exam decides:
  // none means finished, failed with no attempts left means used up, and otherwise the exam is
  // waiting. An `end` of 0 gives an empty `endTime`.
  const progress = progressOf(release, userId)
  const exam = examState(release, userId)
  return {
    itemType,
    id: release.id,
    courseReleaseId: release.id,
    name: release.name,
    img: release.cover,
    endTime: end ? date(end) : '',
    progress,
    stateName:
      progress < 100
        ? progress
          ? '继续学习'
          : '待学习'
        : !exam
          ? '已学完'
          : exam.state === EXAM.failed && !exam.availableCount
            ? '考试次数已用完'
            : '待考试',
  }
}

// Weekly exams come first, then basic certificates, then mandatory courses. A mandatory course
// with an exam stays until the exam is passed, even if its lessons are finished; one without an
// exam leaves once it is learned.
on(getMustOrderCert, ({ user }) => [
  ...openWeekly(user.id).map((one) => mustShown(one, user.id, '1', one.weekly!.end)),
  ...openBasics(user.id).map((one) => mustShown(one, user.id, '2')),
  ...courses()
    .filter((one) => one.must)
    .filter((one) =>
      one.exam ? !hasPassed(user.id, one.exam.id) : learnStateOf(one, user.id) !== LEARN.done,
    )
    .map((one) => mustShown(one, user.id, '1')),
])

// ---- A single course ----

/** Finds a course. A weekly exam is hidden from people who needn't take it. */
function releaseFor(id: unknown, user?: User): Release {
  // An unknown id and a weekly exam for others get the same message, so the reply doesn't reveal
  // that the exam exists. A visitor is looked up as "", which isn't a user's id.
  const release = releaseAt(id)
  if (release.weekly && !release.weekly.for.includes(user?.id ?? '')) refuse('该课程不存在或已下架')
  return release
}

/** The courses of a circle are only for its members. */
const mayLearn = ({ circleNo }: Release, user?: User) => !circleNo || isMember(circleNo, user?.id)
function circleOf(release: Release, user?: User) {
  // A course without a known circle gets an empty list. `readable` reports the membership instead
  // of refusing, so non-members can still see what the course is about.
  const circle = circles.get(release.circleNo)
  const circleList = circle ? [{ circleNo: circle.id, circleName: circle.name }] : []
  return { circleList, readable: mayLearn(release, user) }
}
/**
 * refuse() doesn't return, so callers simply put this before the step they want to guard.
 */
const holdBack = (release: Release, user?: User) => {
  if (!mayLearn(release, user)) refuse('请先加入课程所属的圈子')
}

on(
  getCoursePacDetail,
  ({ data, user }) => {
    // holdBack() is left out on purpose of the details: a non-member gets them with `readable`
    // false, while courseDetail refuses him.
    const release = releaseFor(data.courseReleaseId, user)
    const { place } = release
    return {
      ...rowOf(release, user),
      introduction: release.introduction,
      courseList: release.courses.map((one) => courseShown(one, user?.id)),
      exam: examState(release, user?.id),
      certificateName: release.certificate ? release.name : '',
      applyEndTime: place ? date(place.applyUntil) : '',
      quota: place?.quota ?? 0,
      applyNum: signedUpFor(release.id),
      ...circleOf(release, user),
    }
  },
  { visitors: true },
)

on(courseApply, ({ data, user }) => {
  const release = releaseFor(data.courseReleaseId, user)
  const { id, place } = release
  // This comes before the checks, so applying twice does no harm, even when the deadline has
  // passed or the last seat is taken.
  if (hasSignedUp(user.id, id)) return
  holdBack(release, user)
  if (place && place.applyUntil < now()) refuse('报名已截止')
  // With 24 seats, the 24th person finds 23 sign-ups and gets in; the next finds 24 and is
  // refused. Courses without a place have no limit.
  if (place && signedUpFor(id) >= place.quota) refuse('名额已满')
  signUp(user.id, id)
})

// True until the user has some learning time; a sign-up alone doesn't change it.
on(checkFirstLearn, ({ user }) => !hasLearned(user.id))

/**
 * The "!" holds because releaseOfCourse() found the release by this same course id.
 */
const courseAt = (id: string): { release: Release; course: CourseOf } => {
  const release = releaseOfCourse(id) ?? refuse('该课程不存在或已下架')
  return { release, course: release.courses.find((one) => one.id === id)! }
}

/** Likes ("1") and favourites ("2"). */
const marks = collection<{ id: string; userId: string; courseId: string; type: string; time: number }>(
  'courseMarks',
)
/**
 * One key per user, course and type, so a mark can be read or removed without searching. Users'
 * ids come first, as in the keys of the progress.
 */
const markOf = (userId: string, courseId: string, type: string | number) => `${userId} ${courseId} ${type}`
const marked = (courseId: string, type: string) =>
  marks.filter((one) => one.courseId === courseId && one.type === type).length

on(
  courseDetail,
  ({ data, user }) => {
    const { release, course } = courseAt(data.id)
    // Called for its check alone: courseAt() also finds courses of weekly exams, which must stay
    // hidden from people who needn't take them.
    releaseFor(release.id, user)
    holdBack(release, user)
    const { courseReleaseId, isPac, courseImg, authorList } = rowOf(release, user)
    // Visitors have no marks, so they get "0" for both types.
    const has = (type: string) => (user && marks.get(markOf(user.id, course.id, type)) ? '1' : '0')
    return {
      id: course.id,
      courseReleaseId,
      isPac,
      courseImg,
      authorList,
      courseName: course.name,
      introduction: course.introduction,
      learnState: courseShown(course, user?.id).learnState,
      attachList: course.lessons.map((lesson) => lessonShown(lesson, user?.id)),
      exam: examState(release, user?.id),
      isZan: has('1'),
      isCollect: has('2'),
      zanNumber: marked(course.id, '1'),
      collectNumber: marked(course.id, '2'),
    }
  },
  { visitors: true },
)

on(changeActionState, ({ data, user }) => {
  const { courseId, actionState } = data
  // The type becomes a string because the marks are stored and compared as "1" and "2", while the
  // request may send a number.
  const type = String(data.actionType)
  if (!['1', '2'].includes(type)) refuse('操作类型不正确')
  // The result isn't needed; the call refuses unknown courses before a mark is stored for them.
  courseAt(courseId)
  const id = markOf(user.id, courseId, type)
  // A state of 1 sets the mark, and other values remove it.
  if (Number(actionState) === 1) marks.add({ id, userId: user.id, courseId, type, time: now() })
  else marks.remove(id)
})

on(addAttachLearnTime, ({ data, user }) => {
  const { attachId, learnTime } = data
  // The request names just a lesson, so its release is found by going through the lessons of the
  // courses.
  const release = releases.find(({ courses }) =>
    courses.some(({ lessons }) => lessons.some(({ id }) => id === attachId)),
  )
  const lesson = release?.courses.flatMap(({ lessons }) => lessons).find(({ id }) => id === attachId)
  if (!release || !lesson) return refuse('该课件不存在或已下架')
  // Written as a negated ">" so that a missing time or NaN is refused too; "learnTime <= 0" would
  // let both through.
  if (!(learnTime > 0)) refuse('学习时长不正确')
  releaseFor(release.id, user)
  holdBack(release, user)
  // Starting a course also signs the user up.
  if (!hasSignedUp(user.id, release.id)) signUp(user.id, release.id)
  // The time is added to what was spent before and capped at the lesson's length: 20 seconds plus
  // 10 on a film of 24 gives 24.
  learn(user.id, lesson, learnTime)
})

// ---- Favourites and comments ----

function keptBy(user: User, word = ''): CollectedCourse[] {
  // Newest favourites first. Courses whose release is gone are skipped, and an empty `word` keeps
  // the rest.
  return marks
    .filter((one) => one.userId === user.id && one.type === '2')
    .sort((a, b) => b.time - a.time)
    .flatMap(({ courseId }) => {
      const release = releaseOfCourse(courseId)
      if (!release) return []
      const course = release.courses.find(({ id }) => id === courseId)!
      const { courseReleaseId, isPac, courseImg, courseLevel, authorList } = rowOf(release, user)
      return { courseId, courseReleaseId, isPac, courseName: course.name, courseImg, courseLevel, authorList }
    })
    .filter(({ courseName }) => courseName.includes(word))
}
// Hands the lookup over to the content module, which thus needs no import from here.
collectedCourses.find = keptBy
on(collectPage, ({ data, user }) => page(keptBy(user), data))

// Yields undefined when the number isn't a release, so other kinds of subject aren't claimed here.
subjects.push((number) => {
  const release = releases.get(number)
  return (
    release && {
      kind: CONTENT.course,
      // Weekly exams go by their list of people and other releases by circle, the same rules that
      // releaseFor() and holdBack() apply, but as an answer instead of a refusal.
      mayRead: (user) =>
        release.weekly ? release.weekly.for.includes(user?.id ?? '') : mayLearn(release, user),
      about: () => ({ courseName: release.name, courseReleaseId: release.id }),
    }
  )
})
