import { WEB_URL } from '@/api/env'
import { cancelCollect, cancelFavorite, collect, favorite } from '@/api/content'
import { CONTENT, type ContentItem } from '@/api/records/content'
import { whenDropped } from '@/api/renewal'
import { earn } from '@/features/social'
import { emit } from '@/platform/events'
import { beforeCheckIsLogin, session } from '@/session'

/** What everybody can do with an article, a question, a film or a data package. */

type Mark = 'isZan' | 'isCollect'
const MARKS = {
  isZan: { count: 'zanNumber', on: favorite, off: cancelFavorite },
  isCollect: { count: 'collectNumber', on: collect, off: cancelCollect },
} as const

/** Lists that show it as well learn what has become of it. */
function tell(item: ContentItem): void {
  const { informationNo, isZan, zanNumber, isCollect, collectNumber, commentNumber } = item
  emit('postTouched', { informationNo, isZan, zanNumber, isCollect, collectNumber, commentNumber })
}

/** So many comments stand below it now. */
export function countComments(item: ContentItem, count: number): void {
  if (item.commentNumber === count) return
  item.commentNumber = count
  tell(item)
}

const underWay = new Set<string>()
whenDropped(() => underWay.clear())

/** Shows at once, and is taken back if the server refuses it. A second tap waits for the first one's answer. */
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

/** What is sent of each kind, and where its link leads. */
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

/** Shares it, and earns points when somebody really did; `dataType` is the kind by which the page lists it. */
export async function shareContent(item: ContentItem, dataType = '0'): Promise<void> {
  // Lists bring this file along, and seldom share anything.
  const { sharePop } = await import('@/features/media')
  const button = await sharePop(shareRecordOf(item), ['微信', '朋友圈'])
  if (button && session.loggedIn)
    void earn({ operateType: '20', isAdd: '1', labelNo: item.informationNo, dataType })
}
