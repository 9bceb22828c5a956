import { WORK } from '../../../src/api/records/states'
import { collection } from '../../store'
import type { User } from '../../who'
import { orders } from '../orders/model'
import { whenMoved } from '../orders/moves'
import { whenGone } from '../people/leaving'
import { isMember, orderOf, workOrders } from '../workorders/model'
import { marksOfTeam, memberOf, teams, userOf, type StoredTeam } from './model'
import { isOwner, isRobot, ownerOf, removeMembers, setRole } from './teams'

/**
 * Removes people who leave their provider from the teams of its projects: at once, or when they have finished their
 * work there.
 */

/** People who will be removed when their work in the project is finished. */
const leaving = collection<{ id: string; teamId: string; account: string }>('im-leaving')

const worksFor = (projectNo: string | undefined, { id }: User) =>
  !!workOrders.find(
    (work) => work.workStatus === WORK.open && isMember(work, id) && orderOf(work).projectCode === projectNo,
  )

const hasOrders = (supplierId: string, projectNo?: string) =>
  !!supplierId && !!orders.find((order) => order.projectCode === projectNo && order.supplierId === supplierId)

/** A team always needs an owner: the heir, or else the next member. */
function takeOut(team: StoredTeam, account: string, heir = ''): void {
  if (isOwner(team, account)) {
    const others = team.members.filter((one) => one.accountId !== account && !isRobot(one.accountId))
    const next = memberOf(team, heir) ?? others.find(({ memberRole }) => memberRole === 2) ?? others[0]
    if (!next) return
    setRole(team, next.accountId, 'transfer')
  }
  removeMembers(team, ownerOf(team), [account])
}

whenGone(({ person, supplierId, heir }) => {
  const account = person.imAccount ?? ''
  for (const team of teams.filter((one) => !one.dismissed && !!memberOf(one, account))) {
    const { projectNo } = marksOfTeam(team)
    if (!projectNo || !hasOrders(supplierId, projectNo)) continue
    const { teamId } = team
    // Temporary engineers have no work left at this point.
    if (person.isTemporary !== '1' && worksFor(projectNo, person))
      leaving.add({ id: `${teamId} ${account}`, teamId, account })
    else takeOut(team, account, heir?.imAccount)
  }
})

whenMoved(['workEnds', 'recall', 'cancel', 'dispatch'], ({ order }) => {
  for (const { id, teamId, account } of leaving.all()) {
    const [team, person] = [teams.get(teamId), userOf(account)]
    const projectNo = team && marksOfTeam(team).projectNo
    // He may have joined another provider meanwhile, which works there, too.
    const isOver =
      !team ||
      !person ||
      team.dismissed ||
      !memberOf(team, account) ||
      hasOrders(person.supplierId, projectNo)
    if (!isOver && (projectNo !== order.projectCode || worksFor(projectNo, person))) continue
    leaving.remove(id)
    if (!isOver) takeOut(team, account)
  }
})
