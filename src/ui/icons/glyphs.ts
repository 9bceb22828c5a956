import type { IconName } from '.'

/** The icons of title bars, by the codes of the route table, with names for screen readers. */
export const glyphs: Record<string, { icon: IconName; name: string }> = {
  'U+E601': { icon: 'tasks', name: '任务总览' },
  'U+E651': { icon: 'search', name: '搜索' },
  'U+E685': { icon: 'download', name: '下载' },
  'U+E693': { icon: 'remove', name: '删除' },
  'U+E6AF': { icon: 'share', name: '分享' },
  'U+E6DA': { icon: 'star', name: '收藏' },
}
