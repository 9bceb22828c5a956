import { preloadCamera } from '@/platform/camera'
import { showOnlyText } from '@/platform/feedback'
import { cover } from '@/platform/feedback/cover'

const load = () => import('./FilmRecorder.vue')

export async function preload(): Promise<void> {
  preloadCamera()
  await load()
}

/**
 * Lets the user record a video of up to one minute. Answers its local path, or undefined if he leaves without one. If
 * his login ends meanwhile, `keepCut` gets what was recorded. Without `keepCut` the video is offered at the next
 * recording.
 */
export async function recordFilm(keepCut?: (path: string) => Promise<unknown>): Promise<string | undefined> {
  const screen = await load().catch(() => undefined)
  if (!screen) return void showOnlyText('相机没有加载完整，请连接网络后重试')
  return cover<string>(screen.default, { keepCut })
}
