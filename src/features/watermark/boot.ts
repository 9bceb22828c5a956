import type { Boot } from '@/session'

export default { photoKinds: { watermark: () => import('./free') } } satisfies Boot
