import type { Boot } from '@/session'

export default { tasks: () => import('./tasks') } satisfies Boot
