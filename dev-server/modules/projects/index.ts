/** Stores of chains that are worked on as projects: who works there, and who has signed in. */
import type { NetworkSignIn } from '../../../src/api/records/attendance'
import { networkSignIn, policySelectPark } from '../../../src/api/projects'
import { supplieraddAttend } from '../../../src/api/workorders'
import { now } from '../../clock'
import type { KindsOf } from '../../kinds'
import { on, refuse } from '../../on'
import { who } from '../../who'
import { openVisit, visits, visitsOf } from '../attendance/records'
import { insuredPerson } from '../insurance/persons'
import { covered, insure } from '../insurance/policies'
import { engineersOf } from '../people'
import { whenAdded } from '../people/temporary'
import { childProjectFor, childProjects, type ChildProject } from './model'
import './seed'

function join({ team }: ChildProject, id: string): void {
  if (team.some(({ attendId }) => attendId === id)) return
  team.push({ attendId: id, isTemporary: who(id)?.isTemporary === '1' ? 1 : 0 })
}

on(policySelectPark, ({ data, user }) => {
  const { team, networkNo } = childProjectFor(user, data.orderCode)
  const text = String(data.keyword ?? '').trim()
  return team.flatMap(({ attendId, isTemporary }) => {
    const person = who(attendId)
    if (!person || person.closed || !(person.name.includes(text) || person.phone.includes(text))) return []
    return {
      ...insuredPerson(person, user),
      isSign: visitsOf(networkNo, attendId).length ? (1 as const) : (0 as const),
      isTempStr: String(isTemporary),
    }
  })
})

/** Who is named joins the team; nobody leaves it so, since the phone may know only a part of it. */
on(
  supplieraddAttend,
  ({ data, user }) => {
    const project = childProjectFor(user, data.workOrder)
    const colleagues = new Set(engineersOf(project.supplierId).map(({ id }) => id))
    const ids = (data.attendList ?? []).map(({ attendId }) => String(attendId))
    if (!ids.every((id) => colleagues.has(id))) refuse('只能选择本单位的工程师')
    for (const id of ids) join(project, id)
  },
  { when: ({ chainParkFlag }) => chainParkFlag === '1' },
)

whenAdded((person, orderCode, by) => {
  if (childProjects.find(({ taskNo }) => taskNo === orderCode))
    join(childProjectFor(by, orderCode), person.id)
})

on(
  networkSignIn,
  ({ data, user }) => {
    const project = childProjectFor(user, data.networkNo)
    const { networkNo, taskNo: orderCode, team } = project
    if (openVisit(networkNo, user.id)) return
    const chosen = data.policyCreate.engineers
    if (!chosen.length) refuse('请选择被保人')
    const members = new Set(team.map(({ attendId }) => attendId))
    if (!chosen.every(({ engineerId }) => members.has(engineerId))) refuse('被保人员只能是该项目的团队成员')
    const wanted = chosen.filter(({ engineerId }) => !covered(engineerId))
    insure(user, wanted, { workOrderCode: networkNo })
    visits.add({
      workOrderCode: networkNo,
      orderCode,
      userId: user.id,
      out: null,
      in: {
        time: now(),
        latitude: data.latitudeIn ?? null,
        longitude: data.longitudeIn ?? null,
        address: data.detailAddressIn,
      },
      safetyPicture: '',
      aiSafetyPicture: '',
      aiQualified: '',
      logId: '',
    } as never)
  },
  {
    stores: {
      networkNo: 'text',
      detailAddressIn: 'text',
      'latitudeIn?': 'number',
      'longitudeIn?': 'number',
      policyCreate: {
        engineers: [
          {
            engineerId: 'text',
            policyType: 'number',
            'policyStartTime?': 'number',
            'policyEndTime?': 'number',
          },
        ],
      },
    } as const satisfies KindsOf<NetworkSignIn>,
  },
)
