import { computed, ref } from 'vue'
import { getPowerState, setPowerState } from '@/api/accounts'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import { askForTerms, mayEnterCommunity } from './agreement'

/**
 * Whether the community may keep what the user looks at, to recommend things by it: one of his switches on the
 * server, which the settings show, too. Nobody opens, joins or follows anything there without it.
 */
const POWER = 14

/** Who is known to have agreed. */
const agreed = ref('')
/** Visitors leave nothing that could be kept. */
export const ecologicalPolicy = computed(() => !session.loggedIn || agreed.value === session.user.id)

const keep = (on: unknown) => void (agreed.value = on ? session.user.id : '')

/** Asks the server. Fails where it can't be reached. */
export async function getPolicyByCommunity(): Promise<boolean> {
  const { userAccount } = session.user
  const { ok, data } = await getPowerState({ userAccount, powerCode: POWER }, { quiet: true })
  if (ok) keep(data)
  return ok && !!data
}

/** Answers whether the server has taken the answer. */
export async function setPolicyByCommunity(agrees: boolean): Promise<boolean> {
  const { userAccount = '' } = session.user
  const given = { userAccount, powerCode: POWER, powerState: agrees ? 1 : 0 }
  const done = await setPowerState(given).catch(() => undefined)
  if (done?.ok) keep(agrees)
  return !!done?.ok
}

/**
 * Whether the user may open, join or follow something in the community: `if (await mayBrowse()) …`. Asks him where
 * he hasn't agreed yet, each time anew when he declines.
 */
export async function mayBrowse(): Promise<boolean> {
  if (ecologicalPolicy.value) return true
  if (storage.get('XEprivacy') !== 'XEagree') return mayEnterCommunity()
  // Without a network nothing opens that could be kept.
  if (await getPolicyByCommunity().catch(() => true)) return true
  return (await askForTerms(setPolicyByCommunity)) === true
}
