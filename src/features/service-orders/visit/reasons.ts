/*
 * Holds the fixed choices and hints for arranging a visit. Each label is also its value, and the
 * reason UNSURE leads to a second level with more exact ones.
 */
import type { Reason } from '@/api/records/serviceOrder'

const options = (...labels: string[]): Reason[] => labels.map((label) => ({ label, value: label }))

export const UNSURE = '无法确认上门时间'

/** The reasons why no visit was agreed. */
export const REASONS: Reason[] = [
  ...options('用户取消'),
  {
    label: UNSURE,
    value: UNSURE,
    children: options('货不齐全', '网电不通', '设备返修', '用户要求延期', '工程师临时无法上门'),
  },
]

export const TIPS = [
  '与用户沟通时，请耐心，友好，谢谢。预约说明【身份】、【时间】、【要执行的任务】。',
  '确认任务单是否有身份要求，以对应身份联系客户。',
  '确认任务单是否有固定预约时间要求，以对应时间预约客户。无要求时间的，确认自身合适时间后进行预约。',
  '确认任务单有无需要用户侧提前准备的部分，在预约时提前告知用户准备。',
  '如用户反馈超出任务范围内的其他需求，可答复需要内部确认下再做答复。然后将额外需求报备给项目经理。',
]
