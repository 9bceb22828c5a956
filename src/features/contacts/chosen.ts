import { computed, shallowRef } from 'vue'
import type { Staff } from '@/api/records/contact'
import { open } from '@/platform/pages'

/** The fields of a person that lists for choosing people need. */
export type Person = Pick<Staff, 'accountId' | 'userAccount' | 'name' | 'icon' | 'userType' | 'dept'>

/** People who don't use the chat have no `accountId`. */
const keyOf = ({ accountId, userAccount }: Person) => accountId || userAccount

/** The chosen people in the order of choosing. They stay chosen when the list shows other people. */
export function useChosen() {
  const people = shallowRef<Person[]>([])
  const keys = computed(() => new Set(people.value.map(keyOf)))
  const has = (person: Person) => keys.value.has(keyOf(person))
  const set = (chosen: Person[]) => void (people.value = chosen)
  const toggle = (person: Person) =>
    set(has(person) ? people.value.filter((one) => keyOf(one) !== keyOf(person)) : [...people.value, person])
  /** Opens a page where the user can remove some of them. */
  function review() {
    const page = open('pages/page/im/pages/group/create/userSelected')
    page.channel.on('updateUserList', set)
    page.channel.emit('sendSeletedUserToChild', people.value)
  }
  return { people, has, set, toggle, review }
}
