import { dutyConsultInit, queryUserRel } from '../../../src/api/im'
import type { ConversationMarks, TeamMarks } from '../../../src/api/records/im'
import { msgType } from '../../../src/lib/im/message'
import { on, refuse } from '../../on'
import { save } from '../../store'
import { who, type User } from '../../who'
import { STAFF } from '../people'
import { changed, conversationOf, memberOf, post, teams, whenPosted, type StoredTeam } from './model'
import { createTeam } from './teams'

/** A duty desk answers in a team with whoever asks it, one for each. */

const isDesk = (user: User | undefined) => user?.id === STAFF.dutyDesk.id

const marksOf = (team: StoredTeam) => JSON.parse(team.serverExtension || '{}') as TeamMarks

const consultationOf = (account: string, desk: User) =>
  teams.find(
    (team) => !team.dismissed && marksOf(team).dutyAccount === desk.imAccount && !!memberOf(team, account),
  )

const deskOf = (name: unknown): User => {
  const desk = who(name)
  return desk && isDesk(desk) ? desk : refuse('值班台不存在')
}

on(queryUserRel, ({ data, user }) => {
  const team = user.imAccount ? consultationOf(user.imAccount, deskOf(data.dutyAccount)) : undefined
  return team ? { tid: team.teamId } : null
})

on(dutyConsultInit, ({ data, user }) => {
  const desk = deskOf(data.dutyAccount)
  const account = user.imAccount || refuse('请先开启沟通功能')
  const team = consultationOf(account, desk) ?? consult(account, desk)
  return { teamId: team.teamId, name: team.name }
})

function consult(account: string, desk: User): StoredTeam {
  const marks: TeamMarks = {
    dutyAccount: desk.imAccount,
    dutyName: desk.name,
    technicalAccounts: [STAFF.assistant.imAccount!],
  }
  const team = createTeam(desk.imAccount!, desk.name, [account, STAFF.assistant.imAccount!], {
    serverExtension: JSON.stringify(marks),
  })
  const shown: ConversationMarks = { dutyAccount: desk.imAccount, dutyName: desk.name }
  const own = conversationOf(account, { kind: 2, target: team.teamId })
  own.serverExtension = JSON.stringify(shown)
  changed(own)
  say(team, '您好，这里是维途值班台，请描述您遇到的问题。')
  return team
}

const say = (team: StoredTeam, text: string) =>
  void post(marksOf(team).dutyAccount!, { kind: 2, target: team.teamId }, { messageType: msgType.text, text })

/** Somebody is there: each question is taken up after a second. */
whenPosted((message) => {
  const team = message.kind === 2 ? teams.get(message.receiverId) : undefined
  const { dutyAccount, technicalAccounts = [] } = team ? marksOf(team) : {}
  const asked = message.messageType !== msgType.notification
  if (!team || !dutyAccount || !asked || [dutyAccount, ...technicalAccounts].includes(message.senderId))
    return
  setTimeout(() => {
    say(team, '已收到，正在为您查询，请稍候。')
    save()
  }, 1000)
})
