import { computed, shallowRef } from 'vue'
import type { Staff } from '@/api/records/contact'
import { open } from '@/platform/pages'

/** As much of somebody as a list that chooses people shows. */
export type Person = Pick<Staff, 'accountId' | 'userAccount' | 'name' | 'icon' | 'userType' | 'dept'>

/** Who doesn't use the chat has no account there. */
const keyOf = ({ accountId, userAccount }: Person) => accountId || userAccount

/** People who were chosen out of lists that change, in the order of choosing. */
export function useChosen() {
  const people = shallowRef<Person[]>([])
  const keys = computed(() => new Set(people.value.map(keyOf)))
  const has = (person: Person) => keys.value.has(keyOf(person))
  const set = (chosen: Person[]) => void (people.value = chosen)
  const toggle = (person: Person) =>
    set(has(person) ? people.value.filter((one) => keyOf(one) !== keyOf(person)) : [...people.value, person])
  /** On a page of their own some can be taken out again. */
  function review() {
    const page = open('pages/page/im/pages/group/create/userSelected')
    page.channel.on('updateUserList', set)
    page.channel.emit('sendSeletedUserToChild', people.value)
  }
  return { people, has, set, toggle, review }
}
