import { askAccess } from '@/features/consent'
import { chooseOne, confirmBox, showOnlyText } from '@/platform/feedback'
import { files } from '@/platform/files'
import { chooseFilm } from '@/platform/films'
import { recordFilm } from './record'

const LARGE = 104_857_600

/**
 * Lets the user record or choose a video as proof of his work. Answers its local path, or undefined if he leaves. For
 * `keepCut` see `recordFilm`.
 */
export async function takeFilm(keepCut: (path: string) => Promise<unknown>): Promise<string | undefined> {
  const way = await chooseOne({ film: '拍视频', album: '从手机相册选择' })
  if (!way) return
  if (way === 'film') return recordFilm(keepCut)
  const use = {
    key: 'GDZX_photoLibrary',
    feature: '工单执行',
    purpose: '用于您上传工单执行过程中的服务成果物',
  }
  if (!(await askAccess('album', use))) return
  const path = await chooseFilm().catch(({ errMsg }: { errMsg: string }) => showOnlyText(errMsg))
  if (!path) return
  const { size } = await files.info(path)
  if (size <= LARGE) return path
  const { confirm } = await confirmBox({
    title: '二次确认',
    content: '文件大小超过100MB，请问是否继续上传？',
  })
  if (confirm) return path
  void files.remove(path)
}
