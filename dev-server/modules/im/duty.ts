/*
 * Runs a duty desk and a robot that answer in chats. The desk has no table of consultations:
 * consult() writes the desk's account into the marks of a new team, and consultationOf() and the
 * listener for posted messages recognise the team by it. Handlers look for an existing team first,
 * and of them only dutyConsultInit makes a new one. Answers to questions are posted by timers
 * after a second, so these check again that the team exists and call save() themselves.
 */
import {
  checkUser,
  dutyConsultEvaluate,
  dutyConsultInit,
  dutyConsultStart,
  imDutyDeskInfo,
  queryDutyConsultEvaluate,
  queryUserRel,
  setRobotConversationId,
  teamAitRobot,
} from '../../../src/api/im'
import type { Consult } from '../../../src/api/records/contact'
import type { TeamMarks } from '../../../src/api/records/im'
import { msgType } from '../../../src/lib/im/message'
import { now } from '../../clock'
import { on, refuse } from '../../on'
import { makerSteps } from '../../scenarios'
import { collection, save } from '../../store'
import { who, type User } from '../../who'
import { wordsOn } from '../assistant/answers'
import { STAFF } from '../people'
import {
  accountOf,
  conversationOf,
  isOfThePast,
  marksOfTeam,
  memberOf,
  post,
  teams,
  userOf,
  whenPosted,
  type Talk,
  type StoredTeam,
} from './model'
import { createTeam } from './teams'

const step = makerSteps('沟通')

/** A duty desk answers questions in a team, which is created for each person who asks. */

const isDesk = (user: User | undefined) => user?.id === STAFF.dutyDesk.id

/**
 * Any member of the team counts, so somebody who was added to a consultation gets that same team
 * and not a new one. A dismissed team is skipped, and the next dutyConsultInit starts another.
 */
const consultationOf = (account: string, desk: User) =>
  teams.find(
    (team) =>
      !team.dismissed && marksOfTeam(team).dutyAccount === desk.imAccount && !!memberOf(team, account),
  )

const deskOf = (name: unknown): User => {
  const desk = who(name)
  return desk && isDesk(desk) ? desk : refuse('值班台不存在')
}

/** Duty desks that are closed at the moment. */
const closedDesks = collection<{ id: string }>('im-closed-desks')
/**
 * Only closed desks are stored, so a desk without an entry is on duty.
 */
const isOnDuty = ({ id }: User) => !closedDesks.get(id)
step('duty', {
  title: '值班台上班 / 下班',
  records: () => [
    {
      id: STAFF.dutyDesk.id,
      title: `${STAFF.dutyDesk.name} · ${isOnDuty(STAFF.dutyDesk) ? '值班中' : '停止值班'}`,
    },
  ],
  run: (id) => void (closedDesks.get(id) ? closedDesks.remove(id) : closedDesks.add({ id })),
})

const INTRODUCTION = '设备安装、调试和维修中的问题，工作日 8:30 至 20:00 有人值班。'

/** The duty desks that a user can ask. */
export const consultsFor = (account: string): Consult[] => {
  const desk = STAFF.dutyDesk
  return [
    {
      consultTid: consultationOf(account, desk)?.teamId ?? '',
      name: desk.name,
      userAccount: desk.userAccount,
      icon: '',
      introduction: INTRODUCTION,
    },
  ]
}

on(imDutyDeskInfo, ({ data }) => ({
  icon: '',
  dutyName: deskOf(data.userAccount).name,
  introduction: INTRODUCTION,
  dutyState: isOnDuty(deskOf(data.userAccount)) ? '1' : '2',
}))

on(checkUser, ({ user }) => ({ dutyAccount: isDesk(user) ? user.imAccount! : '' }))

// Only looks and doesn't create a team: null means that the user has no chat account or has no
// consultation at present.
on(queryUserRel, ({ data, user }) => {
  const team = user.imAccount ? consultationOf(user.imAccount, deskOf(data.dutyAccount)) : undefined
  return team ? { tid: team.teamId } : null
})

on(dutyConsultInit, ({ data, user }) => {
  const desk = deskOf(data.dutyAccount)
  const account = accountOf(user)
  const team = consultationOf(account, desk) ?? consult(account, desk)
  return { teamId: team.teamId, name: team.name }
})

export function consult(account: string, desk: User): StoredTeam {
  const marks: TeamMarks = {
    dutyAccount: desk.imAccount,
    dutyName: desk.name,
    technicalAccountId: STAFF.assistant.imAccount,
  }
  const team = createTeam(desk.imAccount!, desk.name, [account, STAFF.assistant.imAccount!], {
    serverExtension: JSON.stringify(marks),
    marks: { dutyAccount: desk.imAccount, dutyName: desk.name },
  })
  // Must come after the marks are set, as say() takes the sender from them.
  say(team, '您好，这里是维途值班台，请描述您遇到的问题。')
  return team
}

const say = (team: StoredTeam, text: string) =>
  void post(
    marksOfTeam(team).dutyAccount!,
    { kind: 2, target: team.teamId },
    { messageType: msgType.text, text },
  )

// ---- Ratings of the duty desk ----

const starts = collection<{ id: string; account: string; time: number }>('im-consultations')
on(dutyConsultStart, ({ data, user }) => {
  const account = accountOf(user)
  const team = teams.get(data.consultTid)
  if (team && memberOf(team, account)) starts.add({ id: team.teamId, account, time: now() })
})

const evaluations = collection<{ id: string; account: string; evaluateResult: string }>('im-evaluations')
on(queryDutyConsultEvaluate, ({ data }) => ({
  evaluateResult: evaluations.get(data.primitiveConsultNo)?.evaluateResult ?? '',
}))
// One rating for each consultation, whoever gives it; a second one is refused and the first stays.
on(dutyConsultEvaluate, ({ data: { primitiveConsultNo, evaluateResult }, user }) => {
  if (evaluations.get(primitiveConsultNo)) refuse('您已评价')
  evaluations.add({ id: primitiveConsultNo, account: accountOf(user), evaluateResult })
})

// ---- The robot answers direct messages, and in teams those that mention it ----

const robot = STAFF.robot.imAccount!
function robotSays(talk: Talk, asked: string): void {
  const question = asked.trim()
  const inTeam = talk.kind === 2
  // The asker is known only in a direct chat, where he is the target of the talk. In a team the
  // target is the team.
  const answer = wordsOn(question, inTeam ? undefined : userOf(talk.target))
  const text = question
    ? `${inTeam ? `关于“${question.slice(0, 30)}”：\n` : ''}${answer}`
    : '您好，我是晓问，请直接描述问题。'
  setTimeout(() => {
    if (talk.kind === 2 && !teams.get(talk.target)) return
    post(robot, talk, { messageType: msgType.text, text })
    save()
  }, 1000)
}
on(teamAitRobot, ({ data, user }) => {
  const team = teams.get(data.tid)
  if (!team || !memberOf(team, accountOf(user))) refuse('您不在该群聊中')
  robotSays({ kind: 2, target: team.teamId }, String(data.talkContent ?? '').replace(/@\S+/g, ''))
})
on(setRobotConversationId, ({ user }) => void conversationOf(accountOf(user), { kind: 1, target: robot }))
whenPosted((message) => {
  // The robot's own answers have the user as receiver, so they don't come back here as questions.
  if (message.kind === 1 && message.receiverId === robot && !isOfThePast(message))
    robotSays({ kind: 1, target: message.senderId }, message.text)
})

/** The desk accepts each question after a second. */
whenPosted((message) => {
  const team = message.kind === 2 ? teams.get(message.receiverId) : undefined
  const { dutyAccount, technicalAccountId = '' } = team ? marksOfTeam(team) : {}
  const asked = message.messageType !== msgType.notification && !isOfThePast(message)
  // Messages of the desk itself must be left out, or its answer would call for the next one
  // without end. technicalAccountId can hold several accounts, separated by commas.
  if (
    !team ||
    !dutyAccount ||
    !asked ||
    !isOnDuty(STAFF.dutyDesk) ||
    [dutyAccount, ...technicalAccountId.split(',')].includes(message.senderId)
  )
    return
  setTimeout(() => {
    if (!teams.get(team.teamId)) return
    say(team, '已收到，正在为您查询，请稍候。')
    save()
  }, 1000)
})
