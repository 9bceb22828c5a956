import type { FeatureHooks } from '@/session'

/** Prefetches the video recorder, since there may be no network at the site. */
const fetchRecorder = () => import('./films/record').then(({ preload }) => preload()).catch(() => {})

export default { start: () => setTimeout(fetchRecorder, 4000) } satisfies FeatureHooks
