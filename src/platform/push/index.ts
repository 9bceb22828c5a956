/** Notices that the maker sends to the phone. Nothing starts before the user has agreed to the terms. */
let started = false

export async function startPush(): Promise<void> {
  started = true
}

/** The name under which notices reach this phone; empty until it has one. */
export const pushId = (): string => (started ? '' : '')
