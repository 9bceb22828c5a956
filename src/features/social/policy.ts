import { computed, ref } from 'vue'
import { getPowerState, setPowerState } from '@/api/accounts'
import { storage } from '@/platform/storage'
import { session } from '@/session'
import { askForTerms, mayEnterCommunity } from './agreement'

/**
 * The setting on the server by which the user allows the community to record what he looks at, for recommendations. The
 * settings show it, too. Without it the user can't open, join or follow anything in the community.
 */
const POWER = 14

/** The id of the user who has agreed, as far as the app knows. */
const agreed = ref('')
/** Visitors needn't agree, since nothing is recorded for them. */
export const ecologicalPolicy = computed(() => !session.loggedIn || agreed.value === session.user.id)

const keep = (on: unknown) => void (agreed.value = on ? session.user.id : '')

/** Loads the setting. Throws without a network. */
export async function getPolicyByCommunity(): Promise<boolean> {
  const { userAccount } = session.user
  const { ok, data } = await getPowerState({ userAccount, powerCode: POWER }, { quiet: true })
  if (ok) keep(data)
  return ok && !!data
}

/** Saves the setting. Answers whether that worked. */
export async function setPolicyByCommunity(agrees: boolean): Promise<boolean> {
  const { userAccount = '' } = session.user
  const given = { userAccount, powerCode: POWER, powerState: agrees ? 1 : 0 }
  const done = await setPowerState(given).catch(() => undefined)
  if (done?.ok) keep(agrees)
  return !!done?.ok
}

/**
 * Whether the user may open, join or follow something in the community: `if (await mayBrowse()) …`. If he hasn't agreed
 * yet, he is asked, each time.
 */
export async function mayBrowse(): Promise<boolean> {
  if (ecologicalPolicy.value) return true
  if (storage.get('XEprivacy') !== 'XEagree') return mayEnterCommunity()
  // Without a network the user isn't asked: nothing can be recorded then.
  if (await getPolicyByCommunity().catch(() => true)) return true
  return (await askForTerms(setPolicyByCommunity)) === true
}
