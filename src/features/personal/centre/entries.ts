import { open } from '@/platform/pages'
import { takesNoOrders, UserRole } from '@/session'
import type { IconName } from '@/ui/icons'

export interface Entry {
  name: string
  icon: IconName
  open: () => unknown
}

const { WT_ARTISAN, SERVICE_PROVIDER_ADMIN, SERVICE_ENGINEER } = UserRole

/** What he earns by his work, and how it is judged: each role has its own. */
export const roleThings = (roleKind: string): Entry[] =>
  (
    [
      [[WT_ARTISAN], '我的钱包', 'wallet', () => open('pages/page/personal/wallet/wallet')],
      [
        [SERVICE_PROVIDER_ADMIN],
        '服务商等级中心',
        'grade',
        () => open('pages/page/personal/gradeCenter/adminCenter'),
      ],
      [
        [SERVICE_ENGINEER],
        '工程师等级中心',
        'grade',
        () => open('pages/page/personal/gradeCenter/engineerCenter'),
      ],
      [
        [SERVICE_PROVIDER_ADMIN],
        '服务商积分',
        'points',
        () => open('pages/page/personal/integrate/integrate'),
      ],
      [
        [SERVICE_PROVIDER_ADMIN],
        '服务质量评分',
        'quality',
        () => open('pages/page/personal/myFunctions/serviceQualityRating/index'),
      ],
      [[WT_ARTISAN], '保证金', 'deposit', () => open('pages/page/personal/deposit/deposit')],
    ] as [kinds: string[], name: string, icon: IconName, open: () => unknown][]
  )
    .filter(([kinds]) => kinds.includes(roleKind))
    .map(([, name, icon, open]) => ({ name, icon, open }))

/** What the user has written, read, learned and collected; his own with an account only. */
export const ownThings = (roleKind: string): Entry[] => [
  { name: '我的发布', icon: 'edit', open: () => open('pages/page/personal/myFunctions/myRelease/index') },
  { name: '我的评论', icon: 'chat', open: () => open('pages/page/personal/myFunctions/myComment/index') },
  { name: '我的收藏', icon: 'star', open: () => open('pages/page/personal/myFunctions/myCollect/index') },
  { name: '我的圈子', icon: 'community', open: () => open('pages/page/personal/myFunctions/myCircle/index') },
  { name: '我的关注', icon: 'follow', open: () => open('pages/page/personal/myFunctions/myAttention/index') },
  { name: '学习记录', icon: 'learn', open: () => open('pages/page/personal/myFunctions/myCourse/index') },
  // Nobody else has one.
  ...(roleKind === SERVICE_ENGINEER
    ? [
        {
          name: '每周一考',
          icon: 'tasks' as const,
          open: () => open('pages/page/personal/personalCenter/testMondayList'),
        },
      ]
    : []),
  {
    name: takesNoOrders(roleKind) ? '问题反馈' : '投诉与建议',
    icon: 'feedback',
    open: () => open('pages/page/knowledge/myProblem'),
  },
]
