import type { Boot } from '@/session'
import { forgetSketches } from './sketch'

/** Photos of earlier days go on their way as soon as the first page has been drawn. */
const sendPhotos = () => setTimeout(() => import('./photo-queue/queue').catch(() => {}), 1500)

export default {
  show: sendPhotos,
  logout: forgetSketches,
} satisfies Boot
