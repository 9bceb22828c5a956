import type { Address } from '@/platform/pages'

const guide = 'pages/init/guide'
const login = 'pages/login/login'
const workbench = 'pages/page/workspace/engineer/index'
const community = 'pages/page/ecologicalCommunity/ecologicalCommunity'
const residentHome = 'pages/page/onSite/projectService/projectService'
const workOrders = 'pages/page/suborder/list/index'

export interface Consent {
  /** The answer to the app's own question: "1" yes, "0" no, undefined if it wasn't asked. */
  privacy?: string
  /** The privacy question of the system was accepted. */
  promptAccepted: boolean
}

export interface AtStart extends Consent {
  guidePassed: boolean
  loggedIn: boolean
  /** The role number, "1" to "10". */
  baseId?: string
  /** The app was opened by an invitation, which leads to the login. */
  invited?: boolean
}

/** Users who have declined the privacy policy can only look around; the others can log in. */
function pageForVisitor({ privacy, promptAccepted }: Consent): Address {
  if (privacy === '0') return workbench
  return privacy === '1' || promptAccepted ? login : workbench
}

/** After the introduction, logged-in users of all roles begin on the workbench. */
export const pageAfterGuide = (now: Consent & { loggedIn: boolean }): Address =>
  now.loggedIn ? workbench : pageForVisitor(now)

/** The page that a cold start opens. */
export function firstPage(now: AtStart): Address {
  if (!now.guidePassed) return guide
  if (!now.loggedIn) return now.invited ? login : pageForVisitor(now)
  return (now.baseId && startByNumber[now.baseId]) || workbench
}

/**
 * By role number. "10" is left out on purpose: for business clients a login opens the community, but a start opens the
 * workbench.
 */
const startByNumber: Record<string, Address> = {
  2: residentHome,
  4: community,
  6: community,
  7: community,
  8: community,
  9: workOrders,
}

/** The page that opens after a login, by the kind of the active role. */
export function pageAfterLogin(roleKind: string): Address {
  return startByKind[roleKind] ?? workbench
}

const startByKind: Record<string, Address> = {
  3: residentHome,
  4: community,
  6: community,
  7: community,
  8: community,
  9: workOrders,
  10: community,
}
