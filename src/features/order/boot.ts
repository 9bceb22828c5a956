import type { Boot } from '@/session'
import { forgetSketches } from './sketch'

export default {
  logout: forgetSketches,
} satisfies Boot
