/**
 * What failed may carry words that the user is about to read over the page. Whoever shows them in the page itself
 * takes them back by `unsay`.
 */
interface Said {
  unsay?: () => void
}

const unsay = (failed: unknown) => (failed as Said | null | undefined)?.unsay?.()

/** For a request whose failure stands on the page, where its answer would: it isn't told over the page as well. */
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
