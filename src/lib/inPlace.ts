/** An error whose message is about to appear as a toast. A page that shows it inline cancels the toast by `unsay`. */
export interface Said {
  unsay?: () => void
}

const unsay = (failed: unknown) => (failed as Said | null | undefined)?.unsay?.()

/** Runs a request whose error the page shows inline, in place of the answer: there is no toast then. */
export async function toldInPlace<T>(ask: () => Promise<T>): Promise<T> {
  try {
    const answer = await ask()
    unsay(answer)
    return answer
  } catch (error) {
    unsay(error)
    throw error
  }
}
