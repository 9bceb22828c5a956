import { complianceTip, tipOf } from '@/features/consent'
import type { Source } from '@/features/media'

/** Asks before a picture is taken or chosen for the community; who shares a key shares the answer. */
export async function askForPictures(source: Source | string, authModule: string): Promise<boolean> {
  const access = ['album', '从相册中选择'].includes(source) ? 'album' : 'camera'
  if (source === '选择本地文件') return true
  const purpose = access === 'album' ? '用于选择您要发布的图片或视频' : '用于拍摄您要发布的图片或视频'
  const tip = { ...tipOf(access, '生态社区', purpose), type: access, authDescrible: '生态社区' } as const
  return complianceTip({ ...tip, authModule })
}
