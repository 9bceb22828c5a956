import type { Card } from '../../../src/api/records/card'

/** Cards that only the server builds, one of each kind, by the names that the page `/dev` lists. */
export const samples = (): Record<string, Card> => ({
  通用卡片: {
    type: '1100',
    title: '证书即将过期提醒',
    content: '您的低压电工证将于 30 天后过期，请及时复审并上传新证书。',
    isDetailBtn: 1,
    pageType: 1,
  },
  富文本: {
    type: '3001',
    title: '摄像机离线排查',
    content: '1. 先看**供电**\n2. 再看网线水晶头\n3. 仍不在线时，在交换机上查看端口状态',
  },
})
