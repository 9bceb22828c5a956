/** The endpoints for a user's groups of contacts. */
import {
  groupAddUser,
  groupDelete,
  groupListByAccountId,
  groupSave,
  groupUpdate,
  groupUpdateList,
  groupUserQuery,
} from '../../../src/api/im'
import { on, refuse } from '../../on'
import { newId } from '../../store'
import { accountOf, userOf } from './model'
import { staffRecord, subsets, subsetsOf, type Subset } from './people'
import type { User } from '../../who'

/**
 * Looks only among the user's own groups, so the id of somebody else's group is refused like an
 * unknown one.
 */
const groupOf = (user: User, id: unknown) =>
  subsetsOf(accountOf(user)).find((one) => one.id === String(id)) ?? refuse('分组不存在')

/**
 * When a group is renamed, its `id` is passed, so that it may keep its own name. A new group has
 * no id yet and is compared with all of the user's groups.
 */
function nameFor(user: User, given: unknown, id?: string): string {
  const groupName = String(given ?? '').trim()
  if (!groupName) refuse('请输入分组名称')
  if (subsetsOf(accountOf(user)).some((one) => one.groupName === groupName && one.id !== id))
    refuse('分组名称已存在')
  return groupName.slice(0, 36)
}

/**
 * Accounts without a user are left out, so the number of people in the list of groups fits the
 * people shown.
 */
const staffOf = ({ people }: Subset, reader: User) =>
  people.flatMap((account) => {
    const user = userOf(account)
    return user ? staffRecord(user, reader) : []
  })

on(groupListByAccountId, ({ data, user }) => {
  // The word is looked for in the group's name and in the names of its people; without a word each
  // group matches.
  const word = String(data.keyword ?? '').trim()
  return subsetsOf(accountOf(user))
    .map((group) => {
      const staff = staffOf(group, user)
      const personName = staff.map(({ name }) => name).join('、')
      return { id: group.id, groupName: group.groupName, personNum: staff.length, personName, staff }
    })
    .filter(({ groupName, personName }) => (groupName + personName).includes(word))
})

on(
  groupSave,
  ({ data, user }) =>
    void subsets.add({
      id: newId(),
      account: accountOf(user),
      groupName: nameFor(user, data.groupName),
      people: [],
    }),
)

/**
 * The group is looked up before the name is checked, so an unknown id is refused first.
 */
const rename = (user: User, { id, groupName }: { id: string; groupName: string }) =>
  void (groupOf(user, id).groupName = nameFor(user, groupName, id))

on(groupUpdate, ({ data, user }) => rename(user, data))
on(groupUpdateList, ({ data, user }) => {
  if (!Array.isArray(data)) refuse('请求内容无法识别')
  for (const one of data) rename(user, one)
})

/** Parses a list in the query of a request, which is sent as JSON or as a single value. */
export function idsOf(text: unknown): string[] {
  if (Array.isArray(text)) return text.map(String)
  try {
    // `["a","b"]` gives two ids and `5` gives one, as a string. A bare `abc` isn't JSON and
    // becomes a single id below; a missing value gives an empty list.
    const read = JSON.parse(String(text ?? '[]')) as unknown
    return (Array.isArray(read) ? read : [read]).map(String)
  } catch {
    return [String(text)]
  }
}

on(groupDelete, ({ data, user }) => {
  // All ids are looked up before the first group is removed, so one unknown id refuses the request
  // with nothing deleted.
  for (const one of idsOf(data.ids).map((id) => groupOf(user, id))) subsets.remove(one.id)
})

on(groupUserQuery, ({ data, user }) => staffOf(groupOf(user, data.friendGroupId), user))

on(groupAddUser, ({ data, user }) => {
  if (typeof data !== 'object') refuse('请求内容无法识别')
  // This form replaces the whole list of people in one group, without duplicates and unknown
  // accounts.
  if (Number(data.insertType) === 2 && 'friendAccountIds' in data) {
    const group = groupOf(user, data.friendGroupId)
    group.people = [...new Set(idsOf(data.friendAccountIds))].filter((one) => userOf(one))
    return
  }
  // The other form works the other way round: it says in which groups one person shall be.
  if (!('friendGroupIds' in data) || !Array.isArray(data.friendGroupIds) || !userOf(data.friendAccountId))
    refuse('用户不存在')
  const chosen = data.friendGroupIds.map((id) => groupOf(user, id).id)
  // The person is first taken out of each group, then added at the end of the chosen ones, so
  // nobody is listed twice. Somebody in A for whom only B is chosen leaves A and joins B; an empty
  // choice removes him everywhere.
  for (const group of subsetsOf(accountOf(user))) {
    const others = group.people.filter((one) => one !== data.friendAccountId)
    group.people = chosen.includes(group.id) ? [...others, data.friendAccountId] : others
  }
})
