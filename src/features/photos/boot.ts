import type { FeatureHooks } from '@/session'
import { storeWaitingCount } from './waiting'

/** Resumes the uploads of earlier days after the first page has been drawn. */
const sendPhotos = () => setTimeout(() => import('./queue').catch(() => {}), 1500)

export default {
  show: sendPhotos,
  logout() {
    storeWaitingCount()
    return import('@/platform/pictures/own').then(({ forgetOwn }) => forgetOwn())
  },
} satisfies FeatureHooks
