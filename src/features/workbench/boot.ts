import { storage } from '@/platform/storage'
import type { Boot } from '@/session'

export default {
  logout: () => storage.remove('workbench'),
} satisfies Boot
