import { saved } from '../storage'

/** What tells one version's page from another's: the names of all its files. */
const namesIn = (page: string) => /<script type="importmap">(.*?)<\/script>/s.exec(page)?.[1]

export const running = (): string | undefined => namesIn(document.head.innerHTML)
export const isOther = (page: string): boolean => !!namesIn(page) && namesIn(page) !== running()

/**
 * Whether the server has another version than the one that runs: where the phone keeps no files, those of this one can't
 * be had any more. The query asks past what the phone keeps.
 */
export const isReplaced = (): Promise<boolean> =>
  fetch('/?newest', { cache: 'no-store' }).then(
    async (answer) => answer.ok && isOther(await answer.text()),
    () => false,
  )

/** Starts the app anew, with the newest version that there is. */
export async function startAnew(): Promise<void> {
  await saved().catch(() => {})
  location.reload()
}
