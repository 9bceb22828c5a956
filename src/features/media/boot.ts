import type { Boot } from '@/session'

/** The recorder is fetched beforehand: where somebody films, there may be no network. */
const fetchRecorder = () => import('./films/record').then(({ preload }) => preload()).catch(() => {})

export default { start: () => setTimeout(fetchRecorder, 4000) } satisfies Boot
