import { emit } from '@/platform/events'

/** Whatever voice message plays, on whichever page, falls silent. */
export const stopAllAudio = (): void => emit('audioUrlChange', '')
