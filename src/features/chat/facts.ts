import { onScopeDispose, reactive } from 'vue'
import { dutyConsultStart, queryLookHistroyLimit, queryStaff, setRobotConversationId } from '@/api/im'
import { nim } from '@/api/nim'
import type { Team, TeamMarks } from '@/api/records/im'
import { clearTeamNickCacheByTeamId, imInfo, teamSeen } from '@/features/im'
import { whenOnline } from '@/lib/online'
import { parseConversationId, sessionType } from '@/lib/im/message'
import { confirmBox } from '@/platform/feedback'
import { topAddress, type Page } from '@/platform/pages'
import { keepCached } from '@/session/cache'
import { marksIn } from './marks'
import type { Facts } from './room'

const ROBOT = '机器人'
export const isRobot = (userType?: string): boolean => userType === ROBOT

/** The facts about the open conversation and its person or team, updated while the page is open. */
export function useFacts(page: Page, conversationId: string, title: string): Facts {
  const { kind, target } = parseConversationId(conversationId)
  const facts: Facts = reactive({
    // The components read these fields once, so they must be there from the start.
    conversationId,
    kind,
    target,
    title,
    person: undefined,
    projectNo: '',
    dutyAccount: '',
    dutyIcon: '',
    technicalAccountIds: [],
    userJoinGroupTime: 0,
  })
  if (String(kind) === sessionType.p2p) withPerson(facts)
  else if (String(kind) === sessionType.group) inTeam(facts, page)
  return facts
}

function withPerson(facts: Facts): void {
  const own = facts.target === imInfo.account
  if (own) facts.title = '文件传输助手'

  async function load(): Promise<void> {
    const { ok, data } = await queryStaff({ accountId: facts.target }, { quiet: true })
    if (!ok) return
    facts.person = data
    if (data.name && !own) facts.title = data.name
    if (isRobot(data.userType) && !data.robotConversationId)
      await setRobotConversationId(
        { robotAccountId: data.accountId, accountId: imInfo.account },
        { quiet: true },
      )
  }
  const attempt = () => void (facts.person ?? load().catch(() => {}))
  attempt()
  whenOnline(attempt)
}

function inTeam(facts: Facts, page: Page): void {
  let gone = false
  let leaving = false
  page.on('leavesTeam', (teamId) => (leaving = teamId === facts.target))

  function take(team: Team): void {
    const marks = marksIn<TeamMarks>(team)
    facts.title = marks.dutyAccount ? marks.dutyName || team.name : team.name
    facts.projectNo = marks.projectNo && marks.projectNo !== '0' ? marks.projectNo : ''
    facts.dutyAccount = marks.dutyAccount ?? ''
    facts.dutyIcon = marks.dutyIcon ?? ''
    const ids = (marks.technicalAccountId ?? '').split(',').map((one) => one.trim())
    const technical = ids.filter(Boolean)
    if (technical.join() === facts.technicalAccountIds.join()) return
    facts.technicalAccountIds = technical
    void clearTeamNickCacheByTeamId(facts.target)
  }

  /**
   * Tells the user that the team is over, and closes the chat, with the team's own pages above it. On any other page, as
   * a form that he has reached by a card, he goes on, and is told when the chat shows again. It runs only once.
   */
  async function leave(content: string, clearMessages: boolean): Promise<void> {
    if (gone || leaving) return
    gone = true
    if (!topAddress().startsWith('pages/page/im/pages/group/')) await new Promise<void>(page.onShow)
    await confirmBox({ content, showCancel: false })
    page.closeWithAbove()
    await nim
      .deleteConversation({ conversationId: facts.conversationId, clearMessages })
      .catch((error) => console.warn('The conversation of a team that is gone stays', error))
  }

  let consulting: ReturnType<typeof setTimeout> | undefined
  async function load(): Promise<void> {
    const team = await nim.getTeamInfo({ teamId: facts.target })
    keepCached(teamSeen(facts.target), team)
    take(team)
    if (!team.isValidTeam) return leave('您已离开群组，或该群聊已解散', false)
    if (!facts.dutyAccount) return
    const { consultTid = facts.target } = marksIn<TeamMarks>(team)
    const asked = { consultAccountId: imInfo.account, dutyAccount: facts.dutyAccount, consultTid }
    clearTimeout(consulting)
    consulting = setTimeout(() => void dutyConsultStart(asked, { quiet: true }).catch(() => {}), 1000)
  }

  let unanswered = false
  const attempt = () =>
    void load().then(
      () => (unanswered = false),
      () => (unanswered = true),
    )
  page.onShow(attempt)
  whenOnline(() => void (unanswered && attempt()))
  const mine = (act: (team: Team) => void) => (team: Team) =>
    void (String(team.teamId) === facts.target && act(team))
  const ends = [
    nim.on('onTeamInfoUpdated', mine(take)),
    nim.on(
      'onTeamDismissed',
      mine(() => void leave('该群聊已解散', true)),
    ),
    nim.on(
      'onTeamLeft',
      mine(({ isValidTeam }) => void (isValidTeam || leave('您已离开群组', false))),
    ),
  ]
  onScopeDispose(() => {
    clearTimeout(consulting)
    for (const end of ends) end()
  })
}

/**
 * The time from which the user may read messages. It throws if the server doesn't answer it; then nothing older is
 * loaded.
 */
export async function visibleSince(facts: Facts): Promise<number> {
  if (String(facts.kind) !== sessionType.group) return 0
  const { ok, data, message } = await queryLookHistroyLimit(
    { tid: facts.target, accountId: imInfo.account },
    { quiet: true },
  )
  if (!ok) throw new Error(message)
  facts.userJoinGroupTime = data.queryMsgSet === '1' ? 0 : Number(new Date(data.joinTime)) || 0
  return facts.userJoinGroupTime
}
