import { WORK } from '../../../src/api/records/states'
import { collection } from '../../store'
import type { User } from '../../who'
import { orders } from '../orders/model'
import { whenMoved } from '../orders/moves'
import { whenGone } from '../people/leaving'
import { isMember, orderOf, workOrders } from '../workorders/model'
import { marksOfTeam, memberOf, teams, userOf, type StoredTeam } from './model'
import { isOwner, isRobot, ownerOf, removeMembers, setRole } from './teams'

/** Who leaves his provider leaves the teams of its projects, too: at once, or when he has finished his work there. */

/** Who goes as soon as his work in the project is done. */
const leaving = collection<{ id: string; teamId: string; account: string }>('im-leaving')

const worksFor = (projectNo: string | undefined, { id }: User) =>
  !!workOrders.find(
    (work) => work.workStatus === WORK.open && isMember(work, id) && orderOf(work).projectCode === projectNo,
  )

/** A team always has an owner: who leads it with him, else the next one. */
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
    const isTheirs = (order: { projectCode: string; supplierId: string }) =>
      order.projectCode === projectNo && order.supplierId === supplierId
    if (!projectNo || !orders.find(isTheirs)) continue
    const { teamId } = team
    // Who only helped out has left his work already.
    if (person.isTemporary !== '1' && worksFor(projectNo, person))
      leaving.add({ id: `${teamId} ${account}`, teamId, account })
    else takeOut(team, account, heir?.imAccount)
  }
})

whenMoved(['workEnds', 'recall', 'cancel', 'dispatch'], ({ order }) => {
  for (const { id, teamId, account } of leaving.all()) {
    const [team, person] = [teams.get(teamId), userOf(account)]
    const isOver = !team || !person || team.dismissed || !memberOf(team, account) || !!person.supplierId
    if (!isOver && (marksOfTeam(team).projectNo !== order.projectCode || worksFor(order.projectCode, person)))
      continue
    leaving.remove(id)
    if (!isOver) takeOut(team, account)
  }
})
