import { preloadCamera } from '@/platform/camera'
import { showOnlyText } from '@/platform/feedback'
import { cover } from '@/platform/feedback/cover'

const load = () => import('./FilmRecorder.vue')

export async function preload(): Promise<void> {
  preloadCamera()
  await load()
}

/**
 * Lets the user film, for a minute at most. Answers the film's local path; nothing when he leaves without one. If his
 * login ends meanwhile, `keepCut` gets what he has filmed until then; without it, he finds that when he films again.
 */
export async function recordFilm(keepCut?: (path: string) => Promise<unknown>): Promise<string | undefined> {
  const screen = await load().catch(() => undefined)
  if (!screen) return void showOnlyText('相机没有加载完整，请连接网络后重试')
  return cover<string>(screen.default, { keepCut })
}
