import { complianceTip, tipOf } from '@/features/consent'
import type { Source } from '@/features/media'

/**
 * Asks for the permission before the user takes or chooses a picture for the community. Callers with the same key share
 * the answer.
 */
export async function askForPictures(source: Source, authModule: string): Promise<boolean> {
  const access = source === 'album' ? 'album' : 'camera'
  const purpose = access === 'album' ? '用于选择您要发布的图片或视频' : '用于拍摄您要发布的图片或视频'
  const tip = { ...tipOf(access, '生态社区', purpose), type: access, authDescrible: '生态社区' } as const
  return complianceTip({ ...tip, authModule })
}
