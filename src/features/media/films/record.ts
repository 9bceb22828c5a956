import { overApp } from '@/platform/feedback/over'
import { useQuestion } from '@/lib/question'

/** The recorder lies over the whole app; its answer is the film's local path. */
export const recorder = useQuestion<undefined, string>()
const start = overApp(() => import('./FilmRecorder.vue'))

/** Lets the user film, for a minute at most. Answers the film's local path; nothing when he leaves without one. */
export async function recordFilm(): Promise<string | undefined> {
  await start()
  return recorder.ask(undefined)
}
