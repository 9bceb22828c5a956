import { storage } from '@/platform/storage'
import type { Boot } from '@/session'

export default { logout: () => storage.remove('residentHome') } satisfies Boot
