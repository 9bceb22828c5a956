/*
 * Holds the handbook's texts, which serve two purposes: the assistant searches them directly for
 * answers, and the seed publishes each as a post that users can open. Both use the same entries,
 * so an answer and the article behind it agree when a text is edited before seeding.
 */
import { at, now } from '../../clock'
import { seed } from '../../scenarios'
import { addPost } from '../content/posts'
import { STAFF } from '../people'

/** What the maker's handbook says about the work with the app. */
export interface Guide {
  /**
   * Also the id of the seeded post. An answer passes it on as its article, so the two must stay
   * equal for the link to the original to work.
   */
  id: string
  /**
   * Matches in the title count double in the search, so rewording it can change which guide
   * answers a question.
   */
  title: string
  /**
   * Each entry is one paragraph and also the unit of an answer, which quotes at most four. It
   * should make sense without its neighbours.
   */
  text: string[]
}

/**
 * The order matters when two guides score the same: the sort is stable, so the earlier one wins.
 */
export const GUIDES: Guide[] = [
  {
    id: 'ZN1001',
    title: '签到范围说明',
    text: [
      '签到时手机与服务地址的距离须在服务单规定的范围内，一般为 500 米。',
      '提示超出范围时，请确认定位权限已开启，并走到室外重新定位。',
      '地址本身有误的，请在服务单中联系项目经理更正，不要在其他位置签到。',
    ],
  },
  {
    id: 'ZN1002',
    title: '没有网络时怎么拍照和签到',
    text: [
      '没有网络也可以拍照，照片先保存在手机里，恢复网络后自动上传。',
      '在“上传列表”中可以看到还没有上传的照片，请在离开现场前确认已全部上传。',
    ],
  },
  {
    id: 'ZN1003',
    title: '离场质检流程',
    text: [
      '服务单标有“离场质检”时，完成全部任务后请先提交质检，再离开现场。',
      '质检通过后系统自动签退并完成工单；未通过的，会生成整改单，请当场处理。',
      '30 分钟内没有质检员联系时，可以直接离场。',
    ],
  },
  {
    id: 'ZN1004',
    title: '设备返修步骤',
    text: [
      '在工单的“设备返修”中扫描序列号，写明故障现象并拍摄铭牌。',
      '寄出后登记快递单号，返修进度可以在“返修记录”中查看。',
    ],
  },
  {
    id: 'ZN1005',
    title: '提现与到账时间',
    text: [
      '服务单验收通过 7 天后，金额可以在钱包中提现。',
      '提现申请审核通过后 1 至 3 个工作日到账，银行卡须为本人名下。',
    ],
  },
  {
    id: 'ZN1006',
    title: '人员保险怎么买',
    text: [
      '签到前请为每位到场人员投保，未投保的人员不能登高作业。',
      '在“保险”中选择人员和天数即可投保，保单从次日零点生效的，请提前一天购买。',
    ],
  },
  {
    id: 'ZN1007',
    title: '改约与取消上门',
    text: [
      '需要改约时，请先电话联系用户，再在服务单的“预约”中选择新的时间。',
      '用户要求取消的，请选择“用户取消”并填写原因，由项目经理核实。',
    ],
  },
]

/** The handbook's pages can be read like any article. */
seed('guides', ['posts', 'people'], () => {
  // The posts are spread over consecutive days: the first guide is dated 60 days back, the seventh
  // 66.
  GUIDES.forEach(({ id, title, text }, place) =>
    at(now() - (60 + place) * 86_400_000, () =>
      addPost(STAFF.assistant, {
        id,
        kind: '0',
        title,
        categoryId: '1',
        circleNo: '',
        state: 'published',
        text: text.map((line) => `<p>${line}</p>`).join(''),
      }),
    ),
  )
})
