/*
 * Supplies the entries of the personal centre as data: each has a label, an icon and a function
 * that opens its page. One table goes by role and lacks some roles, so a lookup may give
 * undefined; the other list is built anew for a role kind. Where an entry has a `count`, the
 * caller first awaits that number and then hands it to `open`.
 */
import { getApproveNum } from '@/api/people'
import { open } from '@/platform/pages'
import { session, takesNoOrders, UserRole } from '@/session'
import type { IconName } from '@/ui/icons'

export interface Entry {
  /**
   * Not unique across roles: 等级中心 stands under two of them and opens a different page for each.
   */
  name: string
  icon: IconName
  /** Gets the number that `count` has answered. */
  open: (waiting?: number) => unknown
  /** The number of people who wait for the user's decision. */
  count?: () => Promise<{ ok: boolean; data: number }>
}

/** Income and ratings, by role. */
export const roleThings: Partial<Record<string, Entry[]>> = {
  [UserRole.WT_ARTISAN]: [
    { name: '我的钱包', icon: 'wallet', open: () => open('pages/page/personal/wallet/wallet') },
    { name: '保证金', icon: 'deposit', open: () => open('pages/page/personal/deposit/deposit') },
  ],
  [UserRole.SERVICE_ENGINEER]: [
    { name: '等级中心', icon: 'grade', open: () => open('pages/page/personal/gradeCenter/engineerCenter') },
  ],
  [UserRole.SERVICE_PROVIDER_ADMIN]: [
    { name: '等级中心', icon: 'grade', open: () => open('pages/page/personal/gradeCenter/adminCenter') },
    { name: '服务商积分', icon: 'points', open: () => open('pages/page/personal/integrate/integrate') },
    {
      name: '服务质量评分',
      icon: 'quality',
      open: () => open('pages/page/personal/myFunctions/serviceQualityRating/index'),
    },
    {
      name: '人员管理',
      icon: 'contacts',
      // `num` is undefined if the caller has no answer from `count` yet, or if that request failed
      // and nothing is passed.
      open: (num) => open('pages/page/personal/member/memberList', { num }),
      // The role code is read when `count` is called, not when this module loads, so a change of
      // role in the session takes effect.
      count: () => getApproveNum({ roleCode: session.roleCode }, { quiet: true }),
    },
    {
      name: '组织岗位',
      icon: 'badge',
      open: () => open('pages/page/personal/organizational/organizationalPosition'),
    },
  ],
}

/** What the user has written, read, learned and collected; part of it needs an account. */
export const ownThings = (roleKind: string): Entry[] => [
  { name: '我的发布', icon: 'edit', open: () => open('pages/page/personal/myFunctions/myRelease/index') },
  { name: '我的评论', icon: 'chat', open: () => open('pages/page/personal/myFunctions/myComment/index') },
  { name: '我的收藏', icon: 'star', open: () => open('pages/page/personal/myFunctions/myCollect/index') },
  { name: '我的圈子', icon: 'community', open: () => open('pages/page/personal/myFunctions/myCircle/index') },
  { name: '我的关注', icon: 'follow', open: () => open('pages/page/personal/myFunctions/myAttention/index') },
  { name: '学习记录', icon: 'learn', open: () => open('pages/page/personal/myFunctions/myCourse/index') },
  // Only engineers have a weekly exam.
  ...(roleKind === UserRole.SERVICE_ENGINEER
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
    // Both labels lead to this same page; only the wording depends on the role kind.
    open: () => open('pages/page/knowledge/myProblem'),
  },
]
