import type { Address } from '@/platform/pages'

const guide = 'pages/init/guide'
const login = 'pages/login/login'
const workbench = 'pages/page/workspace/engineer/index'
const community = 'pages/page/ecologicalCommunity/ecologicalCommunity'
const residentHome = 'pages/page/onSite/projectService/projectService'
const workOrders = 'pages/page/suborder/list/index'

export interface Consent {
  /** The answer to our own question: "1" agreed, "0" declined, nothing when it was never asked. */
  privacy?: string
  /** The phone's own privacy prompt was accepted. */
  promptAccepted: boolean
}

export interface AtStart extends Consent {
  guidePassed: boolean
  loggedIn: boolean
  /** The role number, "1" to "10". */
  baseId?: string
  /** Somebody's code has opened the app: it leads to the login. */
  invited?: boolean
}

/** Whoever declined the privacy policy may look around; whoever agreed may log in. */
function pageForVisitor({ privacy, promptAccepted }: Consent): Address {
  if (privacy === '0') return workbench
  return privacy === '1' || promptAccepted ? login : workbench
}

/** Whoever is logged in already begins on the workbench, whatever his role. */
export const pageAfterGuide = (now: Consent & { loggedIn: boolean }): Address =>
  now.loggedIn ? workbench : pageForVisitor(now)

/** Where a cold start leads. */
export function firstPage(now: AtStart): Address {
  if (!now.guidePassed) return guide
  if (!now.loggedIn) return now.invited ? login : pageForVisitor(now)
  return (now.baseId && startByNumber[now.baseId]) || workbench
}

/** By role number. "10" isn't missing: business clients log in to the community, but start on the workbench. */
const startByNumber: Record<string, Address> = {
  2: residentHome,
  4: community,
  6: community,
  7: community,
  8: community,
  9: workOrders,
}

/** Where a login leads, by the kind of the role that it chose. */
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
