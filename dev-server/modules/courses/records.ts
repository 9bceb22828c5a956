/*
 * Answers four queries about learning: a person's courses, a person's exams, a team's totals and a
 * team's grades. They start from the sign-ups, look up the releases and drop those that no longer
 * exist. State, progress and exam results are worked out at the time of the request, so nothing is
 * stored here. The first two settle whose record is meant through personFor(); the team queries
 * demand the administrator's role and cover the engineers of his own provider.
 */
import { UserRole } from '../../../src/lib/roles'
import {
  getCourseGradePage,
  getMyCoursePage,
  getMyExamPage,
  getTeamLearnPage,
} from '../../../src/api/courses'
import { COURSE, EXAM, LEARN, type RecordQuery } from '../../../src/api/records/learning'
import { on, page, refuse } from '../../on'
import { users, type User } from '../../who'
import { asAuthor } from '../community'
import { engineersOf, personFor, pictureOf } from '../people'
import { examState, triesOf } from './exams'
import { releases, type Release } from './model'
import { endOf, learnedBy, learnStateOf, progressOf } from './progress'

/** The learning record of a user, for himself and his provider's administrators. */

const OF_CERTIFICATES = '2'

/**
 * The type "2" selects certificates alone, and other values select everything else. An empty
 * level, keyword or circle doesn't narrow the result.
 */
const learning = (person: User, { examType, keyword, courseLevel, circleNo }: RecordQuery): Release[] =>
  learnedBy(person.id)
    .flatMap((id) => releases.get(id) ?? [])
    .filter((one) => !!one.certificate === (examType === OF_CERTIFICATES))
    .filter(({ name }) => name.includes(keyword.trim()))
    .filter((one) => one.level.includes(courseLevel) && (!circleNo || one.circleNo === circleNo))

/**
 * Shows the first author only; without one, or if the user is unknown, the result is null.
 */
function authorOf({ authors }: Release) {
  const author = users.get(authors[0] ?? '')
  return author ? { avatar: pictureOf(author), notesName: asAuthor(author).name } : null
}

on(getMyCoursePage, ({ data, user }) => {
  const person = personFor(user, data.engineerId)
  // The state is computed before paging because the filter needs it; filtering a finished page
  // would make `total` wrong. `isApply` can be fixed at "1", as the list is built from sign-ups.
  const found = learning(person, data)
    .map((release) => ({ release, learnState: learnStateOf(release, person.id) }))
    .filter(({ learnState }) => !data.searchType || learnState === data.searchType)
  const { list, total } = page(found, data)
  return {
    list: list.map(({ release, learnState }) => ({
      courseReleaseId: release.id,
      courseName: release.name,
      courseImg: release.cover,
      courseLevel: release.level,
      learnState,
      userItem: authorOf(release),
      courseType: release.place ? COURSE.atPlace : COURSE.onPhone,
      endTime: endOf(release),
      isApply: '1' as const,
    })),
    total,
  }
})

on(getMyExamPage, ({ data, user }) => {
  const person = personFor(user, data.engineerId)
  // Releases without an exam drop out here, as examState() gives nothing for them. An empty
  // `searchType` keeps the exams in whatever state.
  const found = learning(person, data).flatMap((release) => {
    const exam = examState(release, person.id)
    return exam && (!data.searchType || exam.state === data.searchType) ? { release, exam } : []
  })
  const { list, total } = page(found, data)
  return {
    list: list.map(({ release, exam }) => ({
      ...exam,
      courseReleaseId: release.id,
      courseName: release.name,
      coverImgFileUnid: release.cover,
      userItem: authorOf(release),
    })),
    total,
  }
})

on(getTeamLearnPage, ({ data, user, role }) => {
  // The role is checked before names are read, since refuse() ends the request.
  if (role.roleDistribute !== UserRole.SERVICE_PROVIDER_ADMIN)
    refuse('仅服务委托方管理员可以查看团队学习档案')
  const word = String(data.keyword ?? '').trim()
  const found = engineersOf(user.supplierId).filter(
    ({ name, isTemporary }) => isTemporary !== '1' && name.includes(word),
  )
  // Engineers are paged first, so the costly figures below are worked out just for the people on
  // the page.
  const { list, total } = page(found, data)
  return {
    total,
    list: list.map((one) => {
      // Courses at a place don't count towards the totals, but weekly exams do.
      const begun = learnedBy(one.id)
        .flatMap((id) => releases.get(id) ?? [])
        .filter(({ place }) => !place)
      // `waitNum` is whatever isn't passed, failed exams included: of four exams with one passed,
      // three are waiting.
      const exams = begun.flatMap((release) => examState(release, one.id) ?? [])
      const passNum = exams.filter(({ state }) => state === EXAM.passed).length
      return {
        engineerId: one.id,
        name: one.name,
        avatar: pictureOf(one),
        courseNum: begun.length,
        finishNum: begun.filter((release) => learnStateOf(release, one.id) === LEARN.done).length,
        passNum,
        waitNum: exams.length - passNum,
      }
    }),
  }
})

on(getCourseGradePage, ({ data, user, role }) => {
  if (role.roleDistribute !== UserRole.SERVICE_PROVIDER_ADMIN) refuse('仅服务委托方管理员可以查看成绩')
  const word = String(data.courseName ?? '').trim()
  // Gives one row per person and course, so paging counts pairs. An engineer without a matching
  // course has no row.
  const found = engineersOf(user.supplierId).flatMap((person) =>
    learnedBy(person.id)
      .flatMap((id) => releases.get(id) ?? [])
      .filter(({ place, weekly, name }) => !place && !weekly && name.includes(word))
      .map((release) => ({ person, release })),
  )
  const { list, total } = page(found, data)
  return {
    total,
    list: list.map(({ person, release }) => {
      // The best attempt counts. Without attempts the grade is empty, because Math.max() of
      // nothing would be -Infinity.
      const scores = release.exam ? triesOf(person.id, release.exam.id).map(({ score }) => score) : []
      return {
        courseName: release.name,
        avatar: pictureOf(person),
        name: person.name,
        learnRate: progressOf(release, person.id),
        examGrade: scores.length ? Math.max(...scores) : '',
      }
    }),
  }
})
