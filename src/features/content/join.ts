import type { ContentItem } from '@/api/records/content'
import { joinCircle } from '@/features/social'
import { showModal } from '@/platform/feedback'

/** Asks the user to join the circle of a post. Answers whether he may read the post afterwards. */
export async function abnormalSistuation({
  circleList: [circle],
}: Pick<ContentItem, 'circleList'>): Promise<boolean> {
  if (!circle) return false
  const { confirm } = await showModal({
    title: '加入圈子后查看',
    content: `这是“${circle.circleName}”的内容，加入后即可阅读和评论。`,
    confirmText: '加入圈子',
    cancelText: '暂不加入',
  })
  return confirm && joinCircle(circle)
}
