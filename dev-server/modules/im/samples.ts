import type { Card } from '../../../src/api/records/card'
import { orders } from '../orders/model'

/** Cards that only the server builds, one of each kind, by the names that the page `/dev` lists. */
export function samples(): Record<string, Card> {
  const order = orders.all().at(-1)
  const detail = { isDetailBtn: 1, uatIcon: '', prodIcon: '' }
  return {
    通用卡片: {
      ...{ type: '1100', ...detail, pageType: 2, title: '证书即将过期提醒' },
      content: '您的低压电工证将于 30 天后过期，请及时复审并上传新证书。',
      richContent:
        '<p>复审需要：</p><ol><li>原证书照片</li><li>六个月内的体检报告</li><li>八学时安全培训证明</li></ol>',
    },
    知识卡片: {
      ...{ type: '1101', ...detail, showVersion: '2', title: '枪式摄像机夜视发白的三种原因' },
      ...{ content: '镜头起雾、补光过强、防水罩反光', acticleAuthor: '岑溪', createTime: '2026-12-18' },
      eappUrl: '/pages/page/knowledge/articleDetailOfFile',
      pageParams: JSON.stringify({ informationNo: 'ZS260001', recType: '0', firstCategoryId: '1' }),
    },
    订单卡片: {
      ...{ type: '1120', ...detail, title: '工单即将超期', content: '请在今天 18:00 前完成并提交日志。' },
      pageParams: JSON.stringify({ taskNo: order?.orderCode }),
    },
    投标卡片: {
      ...{ type: '1130', title: '有新的招标项目', content: '华东区三个项目正在征集服务商' },
      jumpList: JSON.stringify([
        { title: '昆山鹿城体育中心二期' },
        { title: '震泽古镇停车场' },
        { title: '锦澜便利第四批门店' },
      ]),
    },
    评价卡片: {
      ...{ type: '1150', title: '服务评价', content: '本次咨询已结束，您对值班台的服务满意吗？' },
      pageParams: JSON.stringify({ primitiveConsultNo: 'ZX2701010001' }),
    },
    流程卡片: {
      ...{ type: '1170', processType: 2, processNo: 'BJ2701010008', stateName: '待审批' },
      ...{ projectName: '云栖里商业广场安防改造一期', createUserNotes: '罗青禾' },
    },
    多按钮卡片: {
      ...{ type: '1200', ...detail, title: '到货通知', content: '8 台枪式摄像机已送达物业服务台。' },
      btnList: [
        {
          ...{ btnName: '查看工单', jumpType: '1', eappDisplayState: '1', appDisplayState: '1' },
          eappUrl: '/pages/page/suborder/list/index',
        },
        {
          ...{ btnName: '联系项目经理', jumpType: '4', eappDisplayState: '1', appDisplayState: '1' },
          ...{ jumpAccount: 'im900001', conType: '1' },
        },
      ],
    },
    富文本卡片: {
      ...{ type: '3001', title: '摄像机离线排查' },
      content:
        '1. 先看**供电**：指示灯常亮为正常\n2. 再看网线水晶头，重新压接\n3. 仍不在线时，在交换机上查看端口状态\n\n> 更换设备前请先拍照留存。',
    },
  }
}
