import { saved } from '../storage'

/** What identifies a version: its import map, which names all its files. */
const namesIn = (page: string) => /<script type="importmap">(.*?)<\/script>/s.exec(page)?.[1]

export const running = (): string | undefined => namesIn(document.head.innerHTML)
export const isOther = (page: string): boolean => !!namesIn(page) && namesIn(page) !== running()

/**
 * Whether the server has another version than the one that runs. Where no service worker has cached the app, the
 * files of the running version can't be loaded any more then. The query string bypasses the cache.
 */
export const isReplaced = (): Promise<boolean> =>
  fetch('/?newest', { cache: 'no-store' }).then(
    async (answer) => answer.ok && isOther(await answer.text()),
    () => false,
  )

/** Restarts the app with the newest version. */
export async function startAnew(): Promise<void> {
  await saved().catch(() => {})
  location.reload()
}
