import { complianceTip, tipOf } from '@/features/consent'
import type { Source } from '@/features/media'

/** Asks before a picture is taken or chosen for the community; who shares a key shares the answer. */
export async function askForPictures(source: Source, authModule: string): Promise<boolean> {
  const access = source === 'album' ? 'album' : 'camera'
  const purpose = access === 'album' ? '用于选择您要发布的图片或视频' : '用于拍摄您要发布的图片或视频'
  const tip = { ...tipOf(access, '生态社区', purpose), type: access, authDescrible: '生态社区' } as const
  return complianceTip({ ...tip, authModule })
}
