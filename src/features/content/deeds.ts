import { WEB_URL } from '@/api/env'
import { cancelCollect, cancelFavorite, collect, favorite } from '@/api/content'
import { CONTENT, type ContentItem } from '@/api/records/content'
import { whenDropped } from '@/api/renewal'
import { earn } from '@/features/social'
import { emit } from '@/platform/events'
import { beforeCheckIsLogin, session } from '@/session'

/** Likes, favourites and sharing of articles, questions, videos and data packages. */

type Mark = 'isZan' | 'isCollect'
const MARKS = {
  isZan: { count: 'zanNumber', on: favorite, off: cancelFavorite },
  isCollect: { count: 'collectNumber', on: collect, off: cancelCollect },
} as const

/** Tells open lists with the same post about the change. */
function tell(item: ContentItem): void {
  const { informationNo, isZan, zanNumber, isCollect, collectNumber, commentNumber } = item
  emit('postTouched', { informationNo, isZan, zanNumber, isCollect, collectNumber, commentNumber })
}

/** Updates the number of comments. */
export function countComments(item: ContentItem, count: number): void {
  if (item.commentNumber === count) return
  item.commentNumber = count
  tell(item)
}

const underWay = new Set<string>()
whenDropped(() => underWay.clear())

/**
 * Sets or removes a like or favourite. The change shows at once, and is undone if the server refuses. Further taps are
 * ignored until it has answered.
 */
async function turn(item: ContentItem, mark: Mark): Promise<void> {
  const key = `${mark} ${item.informationNo}`
  if (underWay.has(key)) return
  underWay.add(key)
  const { count, on, off } = MARKS[mark]
  const set = item[mark] === '0'
  const show = (shown: boolean) => {
    item[mark] = shown ? '1' : '0'
    item[count] += shown ? 1 : -1
  }
  show(set)
  const { informationNo, informationType: labelType } = item
  const { domainAccount: createUser, name: notesName } = session.user
  const given = { informationNo, labelType, createUser, notesName, app: true } as const
  const done = await (set ? on : off)(given).then(
    ({ ok }) => ok,
    () => false,
  )
  underWay.delete(key)
  if (!done) return show(!set)
  tell(item)
  void earn({ operateType: '8', isAdd: set ? '1' : '0' })
}

export const turnLike = (item: ContentItem): void => beforeCheckIsLogin(() => void turn(item, 'isZan'))
export const turnFavourite = (item: ContentItem): void =>
  beforeCheckIsLogin(() => void turn(item, 'isCollect'))

/** The title, picture and link that are shared, for each kind of post. */
export function shareRecordOf(item: ContentItem) {
  const { informationNo, informationType: kind, informationImg, firstCategoryId } = item
  const page = `${WEB_URL}/h5-v3/#/share?`
  if (kind === CONTENT.dataPackage)
    return {
      title: item.title ?? item.acticleTitle,
      summary: '行业干货，快来看看',
      type: 0,
      href: `${page}packageNo=${item.packageNo ?? informationNo}&type=5&fromApp=wtp`,
    }
  const isFilm = kind === CONTENT.film
  const [picture] = informationImg.split(isFilm ? ',' : ';')
  return {
    title: item.acticleTitle,
    href: `${page}informationNo=${informationNo}&type=${isFilm ? 2 : 0}&firstCategoryId=${firstCategoryId}${isFilm ? '' : '&sequence=2'}&fromApp=wtp`,
    summary: `${item.readdingNumberStr || '0'} 次浏览，快来看看`,
    type: isFilm && picture ? 2 : 0,
    ...(picture && { imageUrl: picture }),
  }
}

/**
 * Shares a post. The user earns points only if he has chosen a way to share it. `dataType` is the kind of post in the
 * list of points.
 */
export async function shareContent(item: ContentItem, dataType = '0'): Promise<void> {
  // Loaded lazily, since lists import this file but seldom need this.
  const { sharePop } = await import('@/features/media')
  const button = await sharePop(shareRecordOf(item), ['微信', '朋友圈'])
  if (button && session.loggedIn)
    void earn({ operateType: '20', isAdd: '1', labelNo: item.informationNo, dataType })
}
