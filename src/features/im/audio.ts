/** Whatever voice message plays, on whichever page, falls silent. */
export { stopPlaying as stopAllAudio } from '@/platform/audio'
