import { computed, onScopeDispose, reactive, watch, type ComputedRef } from 'vue'
import type { Profile, ProfileMarks } from '@/api/records/im'
import { getLocalAccountInfo, getTeamMemberNick, imInfo } from '@/features/im'
import { listen } from '@/platform/events'
import { isRobot } from './facts'
import { marksIn } from './marks'
import type { Facts } from './room'
import type { Talk } from './talk'

/** The sender of a message, as the chat shows him. */
export interface Sender {
  name: string
  avatar: string
  /** The label after the name; "" for none. */
  tag: string
  isRobot: boolean
}

const untold = ['服务商', '机器人']

/** Names and pictures of all senders in this chat. Each person is requested only once while the chat is open. */
export function useSenders(facts: Facts, { messages }: Talk): (account: string) => Sender {
  /** The nicknames of the duty desk's second-level support in its team. */
  const nicks = reactive<Record<string, string>>({})
  const isTechnical = (account: string) =>
    !!facts.dutyAccount && account !== imInfo.account && facts.technicalAccountIds.includes(account)

  /** Newer data that the page of a person's card has loaded. */
  const newer = reactive<Record<string, { name: string; avatar: string }>>({})
  onScopeDispose(listen('updateUserInfo', ({ accountId, ...found }) => void (newer[accountId] = found)))

  function senderOf(account: string): Sender {
    const profile: Partial<Profile> = { ...imInfo.localUsers[account], ...newer[account] }
    const { userType = '', nickName, dutyIcon } = marksIn<ProfileMarks>(profile)
    const sender = {
      name: profile.name || account,
      avatar: profile.avatar ?? '',
      tag: untold.includes(userType) ? '' : userType,
      isRobot: isRobot(userType),
    }
    if (isTechnical(account))
      return {
        ...sender,
        name: nicks[account] || sender.name,
        avatar: facts.dutyIcon || sender.avatar,
      }
    if (!facts.dutyAccount) return sender
    return { ...sender, name: nickName || sender.name, avatar: dutyIcon || sender.avatar }
  }

  // One computed value for all rows of a person, so that his rows are drawn again only when his data changes.
  const known = new Map<string, ComputedRef<Sender>>()
  const shared = (account: string) =>
    computed<Sender>((before) => {
      const now = senderOf(account)
      const same =
        before && Object.entries(now).every(([key, value]) => before[key as keyof Sender] === value)
      return same ? before : now
    })

  const asked = new Set<string>()
  watch(
    messages,
    (list) => {
      const fresh = new Set(list.map((one) => one.senderId).filter((one) => one && !asked.has(one)))
      if (!fresh.size) return
      for (const one of fresh) asked.add(one)
      getLocalAccountInfo([...fresh], true).catch(() => {
        for (const one of fresh) asked.delete(one)
      })
    },
    { immediate: true },
  )
  watch(
    () => facts.technicalAccountIds.filter(isTechnical),
    async (accounts) => {
      for (const one of accounts) nicks[one] = await getTeamMemberNick(facts.target, one)
    },
    { immediate: true },
  )

  return (account) => {
    const found = known.get(account) ?? shared(account)
    known.set(account, found)
    return found.value
  }
}
