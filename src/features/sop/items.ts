import { getImgFieldsCeph } from '@/api/attachments'
import {
  FEEDBACK,
  KIND,
  type FeedbackType,
  type PointItem,
  type SopFile,
  type SopItem,
  type SopTask,
} from '@/api/records/sop'
import { guideItemsOf } from '@/lib/orders/guide'
import type { CheckState, PhotoCheck } from '@/features/media'
import type { CameraStep } from '@/features/watermark'
import type { IconName } from '@/ui/icons'

/** Which steps the page of a kind of task shows. */
export const feedbackTypeOf = (pageType: string): FeedbackType | '' =>
  (
    {
      [KIND.before]: FEEDBACK.before,
      [KIND.template]: FEEDBACK.implement,
      [KIND.rectify]: FEEDBACK.rectify,
      [KIND.process]: FEEDBACK.process,
    } as Record<string, FeedbackType>
  )[pageType] ?? ''

export const titleOf = (pageType: string): string =>
  pageType === KIND.before ? '进场前准备' : pageType === KIND.process ? '过程资料' : '现场实施'

/** Whether a step needs photos or films, as a text; empty if it needs none. */
export const evidenceOf = ({ imageFeedbackState }: SopItem): string =>
  ({ 0: '', 1: '图片', 2: '视频', 3: '图片+视频' })[imageFeedbackState] ?? ''

/** The ways to add photos and films. */
export type Source = 'water-camera' | 'camera' | 'album' | 'video'

const takesPhotos = ({ imageFeedbackState }: SopItem): boolean => ['1', '3'].includes(imageFeedbackState)
export const isMarked = ({ notApplicableFlag }: SopItem): boolean => notApplicableFlag === '1'

/** The server's results of the photo check: running, passed, retake, at risk. */
const STATES: Record<number, CheckState> = { 0: '4', 1: '1', 2: '2', 3: '3' }
export const checkOf = ({ initialResult }: SopFile): CheckState =>
  initialResult == null ? '' : (STATES[initialResult] ?? '')

export const detailOf = (file: SopFile): PhotoCheck | null =>
  checkOf(file)
    ? {
        result: checkOf(file),
        problemType: file.questionType,
        problemDesc: file.questionDes,
        suggestion: file.handleInformation,
      }
    : null

/** The files of a step as the picture grid expects them. */
export function picturesOf({ fileList }: SopItem) {
  const shown = fileList.map(({ moduleFeedbackFile }) =>
    getImgFieldsCeph(moduleFeedbackFile, false, 240, 240),
  )
  return { small: shown.map(({ thumbUrl }) => thumbUrl), large: shown.map(({ url }) => url) }
}

export interface Summary {
  text: string
  icon: IconName
  kind: 'success' | 'danger' | 'warning' | 'plain'
}

/** The result of the photo check for a whole step; problems come first. */
export function summaryOf({ fileList }: SopItem, hideCheckingState = false): Summary | undefined {
  const states = fileList.map(checkOf)
  const count = (key: 'retakeNum' | 'waitReviewNum') =>
    fileList.filter((file) => checkOf(file) && file[key] === 1).length
  if (states.includes('4') && !hideCheckingState) return { text: '检查中...', icon: 'loading', kind: 'plain' }
  if (count('retakeNum')) return { text: `${count('retakeNum')}张需重拍`, icon: 'clear', kind: 'danger' }
  if (count('waitReviewNum'))
    return { text: `${count('waitReviewNum')}张有风险`, icon: 'alert', kind: 'warning' }
  const known = states.filter(Boolean)
  return known.length && known.every((state) => state === '1')
    ? { text: '通过', icon: 'done', kind: 'success' }
    : undefined
}

interface Context {
  pageType: string
  pointTaskType?: string
  projectName?: string
  networkName?: string
  point?: { pointId: string; pointName: string }
}

/** The steps with photos, in the form that the camera expects. */
export const cameraStepsOf = (tasks: SopTask[], context: Context): CameraStep[] =>
  tasks.flatMap(({ id, templateTaskName, itemList }) =>
    itemList
      .filter((item) => takesPhotos(item) && !isMarked(item))
      .map((item) => ({
        component: 'waterCamera',
        title: item.itemName,
        type: context.pageType as CameraStep['type'],
        pointTaskType: context.pointTaskType,
        params: {
          taskId: id,
          itemId: item.id,
          taskName: templateTaskName,
          itemName: item.itemName,
          itemExplain: item.itemExplain,
          picRequired: item.picRequired,
          projectName: context.projectName ?? '',
          networkName: context.networkName ?? '',
          pointId: context.point?.pointId ?? '',
          pointName: context.point?.pointName ?? '',
          photos: item.fileList.length,
        },
      })),
  )

/** A step as the guide shows it. */
export interface GuideItem extends SopItem {
  orderPointId: string
  taskId: string
  taskName: string
  itemId: string
}

/** The fields of a step that the guide shows. */
export type GuideStep = Pick<
  GuideItem,
  'taskId' | 'itemId' | 'itemName' | 'itemExplain' | 'feedbackRequiredFlag'
>

/** A step in the form that the work desk and the camera expect. */
export const pointItemOf = ({ taskId, taskName, itemId, itemName, fileList }: GuideItem): PointItem => ({
  taskId,
  taskName,
  itemId,
  itemName,
  photos: fileList.length,
})

/** The steps without photos, or whose last photo must be taken again. `taken`: the photos on this phone. */
function missing(items: GuideItem[], taken: { typeId: string }[]): GuideItem[] {
  const known = new Set(taken.map(({ typeId }) => String(typeId)))
  return items.filter(({ id, fileList }) => !known.has(String(id)) && fileList.at(-1)?.retakeNum !== 0)
}
const mustHave = ({ fileList, feedbackRequiredFlag }: GuideItem): boolean =>
  fileList.length > 0 || feedbackRequiredFlag !== '0'

/** The step for the next photo: first one that requires a photo, then one where it is optional, else the first step. */
export function nextItemOf(tasks: SopTask[], taken: { typeId: string }[]): GuideItem | undefined {
  const open = guideItemsOf(tasks).filter((item) => takesPhotos(item) && !isMarked(item))
  const left = missing(open, taken)
  return left.find(mustHave) ?? left[0] ?? open[0]
}

/** Whether all steps that require photos or films have them. */
export const isProven = (tasks: SopTask[], taken: { typeId: string }[]): boolean =>
  !missing(
    guideItemsOf(tasks).filter((item) => evidenceOf(item) && !isMarked(item)),
    taken,
  ).some(mustHave)
