import type { Boot } from '@/session'
import { noteWaiting } from './waiting'

/** Photos of earlier days go on their way as soon as the first page has been drawn. */
const sendPhotos = () => setTimeout(() => import('./queue').catch(() => {}), 1500)

export default { show: sendPhotos, logout: noteWaiting } satisfies Boot
