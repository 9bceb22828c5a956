import type { Category } from '../../../src/api/records/content'

/** The categories of posts. */
export const CATEGORIES: Category[] = [
  '视频监控',
  '门禁通行',
  '停车管理',
  '楼宇对讲',
  '光伏储能',
  '网络布线',
  '消防安全',
  '现场管理',
].map((categoryName, index) => ({ categoryId: String(index + 1), categoryName }))
