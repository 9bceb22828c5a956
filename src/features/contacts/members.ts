import { computed, onScopeDispose } from 'vue'
import { checkMutualClick, queryTeamStaff } from '@/api/im'
import { nim } from '@/api/nim'
import type { Staff } from '@/api/records/contact'
import { IM_CODE } from '@/api/records/im'
import { imInfo } from '@/features/im'
import { cardOf, type CusMsgType } from '@/lib/im/message'
import { showOnlyText } from '@/platform/feedback'
import { open, type Page } from '@/platform/pages'
import { useLoadOrCached } from '@/session/cache'

/** Some servers send the roles as numbers. */
const roleOf = ({ staffType }: Staff) => String(staffType)
export const isOwner = (one: Staff) => roleOf(one) === '0'
export const isManager = (one: Staff) => roleOf(one) === '2'
/** Owners and managers can manage the team. */
export const leads = (one: Staff) => isOwner(one) || isManager(one)

/** Runs when the team's data, its members or their roles have changed. */
export function whenTeamChanges(teamId: string, run: () => unknown): void {
  onScopeDispose(nim.on('onTeamInfoUpdated', (team) => void (String(team.teamId) === teamId && run())))
}

/**
 * Runs when a card of this kind arrives in the team, so that an open page shows what others have decided or written.
 */
export function whenTold(page: Pick<Page, 'on'>, teamId: string, kind: CusMsgType, run: () => unknown): void {
  page.on('onReceiveMessages', (messages) => {
    const here = messages.filter(({ receiverId }) => receiverId === teamId)
    if (here.some((one) => cardOf<{ type: string }>(one)?.type === kind)) void run()
  })
}

/** The members of a team with their roles; without a network, the cached list. */
export function useMembers(tid: string, options?: { now?: boolean }) {
  const load = useLoadOrCached(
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
    /** Passes the known data on, so that the person's card shows at once, even without a network. */
    open: (account: string, options?: { check: boolean }) =>
      openPerson(all.value.find(({ accountId }) => accountId === account) ?? { accountId: account }, options),
  }
}

/** Opens a person's card. With `check` it opens only if the server allows the user to see it. */
export async function openPerson(person: Partial<Staff>, { check = false } = {}): Promise<void> {
  if (check && person.accountId !== imInfo.account) {
    // Without a network the card opens with the data that is known.
    const answer = await checkMutualClick({ accountId: person.accountId ?? '' }, { quiet: true }).catch(
      () => undefined,
    )
    if (answer && !(answer.ok && answer.data))
      return showOnlyText((!answer.ok && answer.message) || '无查看权限')
  }
  open('pages/page/im/pages/addressbook/IMPersonalData').channel.emit('jsonString', person)
}

/** For a change of a team without an answer: it counts as successful if `isDone` finds that it has happened. */
export async function unlessDone(change: Promise<unknown>, isDone: () => Promise<boolean>): Promise<void> {
  await change.catch(async (failure) => {
    if (!(await isDone().catch(() => false))) throw failure
  })
}
export const teamOf = (teamId: string) => nim.getTeamInfo({ teamId })
/** Whether the user isn't in this team any more, or it was dissolved. */
export const isGone = (teamId: string): Promise<boolean> =>
  teamOf(teamId).then(
    ({ isValidTeam }) => !isValidTeam,
    ({ code }: { code?: number }) => code === IM_CODE.notFound,
  )
