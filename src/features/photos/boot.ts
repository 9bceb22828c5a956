import { siteKept } from '@/platform/ahead'
import type { FeatureHooks } from '@/session'
import { storeWaitingCount } from './waiting'

/** Resumes the uploads of earlier days after the first page has been drawn. */
const sendPhotos = () => siteKept.then(() => import('./queue')).catch(() => {})

export default {
  show: sendPhotos,
  logout() {
    storeWaitingCount()
    return import('@/platform/pictures/own').then(({ forgetOwn }) => forgetOwn())
  },
} satisfies FeatureHooks
