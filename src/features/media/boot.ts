import { siteKept } from '@/platform/ahead'
import type { FeatureHooks } from '@/session'

/** Prefetches the video recorder, since there may be no network at the site. */
const fetchRecorder = () => import('./films/record').then(({ preload }) => preload()).catch(() => {})

export default { start: () => siteKept.then(fetchRecorder) } satisfies FeatureHooks
