import { open } from '@/platform/pages'
import { takesNoOrders } from '@/session'
import type { IconName } from '@/ui/icons'

export interface Entry {
  name: string
  icon: IconName
  open: () => unknown
}

/** What the user has written, read, learned and collected; his own with an account only. */
export const ownThings = (roleKind: string): Entry[] => [
  { name: '我的发布', icon: 'edit', open: () => open('pages/page/personal/myFunctions/myRelease/index') },
  { name: '我的评论', icon: 'chat', open: () => open('pages/page/personal/myFunctions/myComment/index') },
  { name: '我的收藏', icon: 'star', open: () => open('pages/page/personal/myFunctions/myCollect/index') },
  { name: '我的圈子', icon: 'community', open: () => open('pages/page/personal/myFunctions/myCircle/index') },
  { name: '我的关注', icon: 'follow', open: () => open('pages/page/personal/myFunctions/myAttention/index') },
  { name: '学习记录', icon: 'learn', open: () => open('pages/page/personal/myFunctions/myCourse/index') },
  { name: '每周一考', icon: 'tasks', open: () => open('pages/page/personal/personalCenter/testMondayList') },
  {
    name: takesNoOrders(roleKind) ? '问题反馈' : '投诉与建议',
    icon: 'feedback',
    open: () => open('pages/page/knowledge/myProblem'),
  },
]
