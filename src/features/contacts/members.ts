import { computed, onScopeDispose } from 'vue'
import { checkMutualClick, queryTeamStaff } from '@/api/im'
import { nim } from '@/api/nim'
import type { Staff } from '@/api/records/contact'
import { imInfo } from '@/features/im'
import { cardOf, type CusMsgType } from '@/lib/im/message'
import { showOnlyText } from '@/platform/feedback'
import { open, type Page } from '@/platform/pages'
import { useLoadOrSeen } from '@/session/lastSeen'

/** Some servers write the roles as numbers. */
const roleOf = ({ staffType }: Staff) => String(staffType)
export const isOwner = (one: Staff) => roleOf(one) === '0'
export const isManager = (one: Staff) => roleOf(one) === '2'
/** Who decides for the team. */
export const leads = (one: Staff) => isOwner(one) || isManager(one)

/** Somebody came, went or got another role, or the team another name: what shows it is drawn anew. */
export function whenTeamChanges(teamId: string, run: () => unknown): void {
  onScopeDispose(nim.on('onTeamInfoUpdated', (team) => void (String(team.teamId) === teamId && run())))
}

/** Runs when a card of this kind comes into the team: its page may be open while others decide or write. */
export function whenTold(page: Pick<Page, 'on'>, teamId: string, kind: CusMsgType, run: () => unknown): void {
  page.on('onReceiveMessages', (messages) => {
    const here = messages.filter(({ receiverId }) => receiverId === teamId)
    if (here.some((one) => cardOf<{ type: string }>(one)?.type === kind)) void run()
  })
}

/** Who is in a team, in which role; without a network, as it was last. */
export function useMembers(tid: string, options?: { now?: boolean }) {
  const load = useLoadOrSeen(
    () => `teamStaff ${tid}`,
    () => queryTeamStaff({ tid, queryType: '0' }),
    options,
  )
  whenTeamChanges(tid, load.load)
  const all = computed(() => load.data ?? [])
  const me = computed(() => all.value.find(({ accountId }) => accountId === imInfo.account))
  return {
    load,
    all,
    managers: computed(() => all.value.filter(isManager)),
    ordinary: computed(() => all.value.filter((one) => !leads(one))),
    others: computed(() => all.value.filter((one) => !isOwner(one))),
    owns: computed(() => !!me.value && isOwner(me.value)),
    manages: computed(() => !!me.value && isManager(me.value)),
    /** The card of one of them shows at once what the list knows, also without a network. */
    open: (account: string, options?: { check: boolean }) =>
      openPerson(all.value.find(({ accountId }) => accountId === account) ?? { accountId: account }, options),
  }
}

/** The card of somebody whom a list shows. `check`: only where the server lets the user see it. */
export async function openPerson(person: Partial<Staff>, { check = false } = {}): Promise<void> {
  if (check && person.accountId !== imInfo.account) {
    // Without a network the card shows what is known of him.
    const answer = await checkMutualClick({ accountId: person.accountId ?? '' }, { quiet: true }).catch(
      () => undefined,
    )
    if (answer && !(answer.ok && answer.data))
      return showOnlyText((!answer.ok && answer.message) || '无查看权限')
  }
  open('pages/page/im/pages/addressbook/IMPersonalData').channel.emit('jsonString', person)
}

/** A change of a team whose answer got lost may have arrived. */
export async function unlessDone(change: Promise<unknown>, isDone: () => Promise<boolean>): Promise<void> {
  await change.catch(async (failure) => {
    if (!(await isDone().catch(() => false))) throw failure
  })
}
export const teamOf = (teamId: string) => nim.getTeamInfo({ teamId })
