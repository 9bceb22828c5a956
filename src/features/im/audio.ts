/** Stops the voice message that is playing, on any page. */
export { stopPlaying as stopAllAudio } from '@/platform/audio'
