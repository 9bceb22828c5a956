import { TASK, type TaskType } from '../../../src/api/records/order'

/** An item of an acceptance template. */
export interface ItemPlan {
  /** Identifies the item within the order. */
  template: string
  name: string
  required: boolean
  /** 1 pictures, 2 text, 3 both; null also means pictures. */
  contentType: 1 | 2 | 3 | null
  /** Its files are the pages of the signed bill. */
  isElectronic: boolean
}

/** The name of the main form for each kind of work. */
const SHEETS: Partial<Record<TaskType, string>> = {
  [TASK.survey]: '勘测表',
  [TASK.install]: '项目验收单',
  [TASK.maintain]: '维护服务单',
  [TASK.rectify]: '项目验收单',
  [TASK.support]: '验收资料',
}

const item = (template: string, name: string, more: Partial<ItemPlan> = {}): ItemPlan => ({
  template,
  name,
  required: false,
  contentType: 1,
  isElectronic: false,
  ...more,
})

/** The template of a kind of work. A survey has only its form. */
export const planOf = (taskType: TaskType): ItemPlan[] => [
  item('sheet', SHEETS[taskType] ?? '验收资料', {
    required: taskType === TASK.survey,
    isElectronic: taskType !== TASK.survey && taskType !== TASK.support,
  }),
  ...(taskType === TASK.rectify ? [] : [item('effect', '现场效果照片', { contentType: 3 })]),
]

/** One item of every kind. */
export const everyKind: ItemPlan[] = [
  item('sheet', '项目验收单', { required: true, isElectronic: true }),
  item('plates', '设备铭牌照片', { required: true }),
  item('effect', '安装效果照片', { contentType: 3 }),
  item('staff', '服务人员正面照片', { contentType: null }),
  item('left', '遗留问题及与现场物业沟通后的处理意见说明', { contentType: 2 }),
]
