/*
 * Builds the labelled rows of a task's details from one table. `rowsOf` derives the kind of the
 * task, keeps the table rows whose conditions fit it, and then resolves label, text, level and tap
 * action for each. Entries either name a field of the task or compute from the task and its
 * finance record. Rows keep the table's order, so a label that belongs in another place or reads
 * another field for some kind has its own entry.
 */
import type { TaskDetail, TaskFacts } from '@/api/records/project'
import { sayTime } from '@/lib/day'
import { money } from '@/lib/decimal'
import { getBigTaskType } from '@/lib/orders/projectTasks'

/** A row of a task's details. */
export interface TaskFact {
  label: string
  text: string
  /** The level of the customer or provider. */
  level?: { code: string; type: 1 | 2 }
  /** What a tap does: it calls, shows the form, or opens a file. */
  opens?: 'phone' | 'template' | 'files'
}

/**
 * A string names a field of the task itself; values of the finance record need a function. The
 * result may be of any type, since `rowsOf` turns it into text.
 */
type Tell = string | ((task: TaskDetail, finance: TaskFacts) => unknown)
interface Row extends Pick<TaskFact, 'opens'> {
  label: string | ((task: TaskDetail, finance: TaskFacts) => string)
  /** The name of the task's field, or a function that computes the text. */
  of: Tell
  /** The kinds of tasks with this row, as digits; by default all. */
  only?: string
  /** The kinds of tasks without this row. */
  not?: string
  /**
   * Here `of` names the task's field with the level's code; `type` is passed on unchanged.
   */
  level?: { of: string; type: 1 | 2 }
  /**
   * Checked in addition to `only` and `not`, for conditions that depend on data and not on the
   * kind.
   */
  when?: (task: TaskDetail, finance: TaskFacts) => boolean
}

/**
 * Returns a function because a plain name would be looked up in the task and not in its finance
 * record.
 */
const finance =
  (field: string): Tell =>
  (_task, money) =>
    money[field]
/**
 * Accepts 1 as number or text. A missing value reads as "否", so such a row is never blank.
 */
const yes = (value: unknown) => (String(value) === '1' ? '是' : '否')
/**
 * Takes the task too, though unused, so that it fits `when`. Label, text and the row for the
 * demand's type share this test and so agree.
 */
const isDemand = (_task: TaskDetail, { acceptType }: TaskFacts) => String(acceptType) === '2'

/** All rows, in the order in which they are shown. The kinds are those of `getBigTaskType`. */
const ROWS: Row[] = [
  { label: '创建人', of: 'createUserNotes' },
  { label: '服务单创建时间', of: 'soCreateTime', only: '7' },
  { label: '创建时间', of: 'createTime', not: '7' },
  {
    label: ({ taskTypeId }) => (getBigTaskType(taskTypeId) === '7' ? '项目名称' : '商机/项目名称'),
    of: 'projectName',
  },
  { label: 'SO单号', of: 'taskNo', only: '7' },
  { label: '服务单创建人', of: 'soCreateUser', only: '7' },
  { label: '服务资源经理', of: 'rmName', only: '7' },
  {
    // Must stay in step with the cases of `of` below. Type 503 shows the arrival time, 501 the
    // time of assignment, and others of this kind, such as 502, the required finish.
    label: ({ taskTypeId }) =>
      ({ 503: '要求上门时间', 501: '指派时间' })[String(taskTypeId)] ?? '要求完成时间',
    of: (task) =>
      ({ 503: task.arriveTimeRequire, 501: task.assignTime })[String(task.taskTypeId)] ??
      task.finishTimeRequire,
    only: '7',
  },
  { label: '异常类型', of: 'exceptionType', only: '7' },
  { label: '问题类型', of: 'abnormalReasonName', only: '7' },
  { label: '细类', of: 'abnormalReasonTwoName', only: '7' },
  { label: '派单内容', of: 'taskDescription', only: '7' },
  { label: '子项目名称', of: 'networkName', only: '3 4 5' },
  { label: '场景方案', of: 'sceneSolution', only: '6' },
  { label: '业务中心', of: 'bizOpptyBranch', only: '6' },
  { label: '项目级别', of: 'businessLevelName', only: '8 9 10 11 12 13 14 15' },
  { label: '首个合同回传时间', of: finance('contractBackTime'), only: '8' },
  {
    label: '是否完成项目回款方案的配置',
    of: (_task, { isBackMoneyConfig }) => yes(isBackMoneyConfig),
    only: '8',
  },
  { label: '项目签收时间', of: finance('projectSignForTime'), only: '9' },
  { label: '场景方案', of: 'sceneSolution', only: '9' },
  { label: '业务中心', of: 'bizOpptyBranch', only: '9' },
  { label: '行业大类', of: 'industrySupertype', only: '9' },
  { label: '服务行销', of: 'bizOpptyOwnerNotesHa', only: '9' },
  { label: '项目是否已完成SOP配置', of: (_task, { isSopConfig }) => yes(isSopConfig), only: '9' },
  { label: '报价模式', of: () => '框架型', only: '10' },
  { label: '项目服务收入', of: finance('serviceTotalAmount'), only: '11' },
  { label: '合同服务收入金额', of: finance('contractAmount'), only: '11' },
  { label: '无合同发货有效金额', of: finance('noContractValidAmount'), only: '11' },
  { label: '急用先建有效金额', of: finance('urgentFlowAmount'), only: '11' },
  { label: '急用先建有效额度', of: finance('urgentFlowAmount'), only: '12' },
  { label: '失效日期', of: finance('invalidTime'), only: '12 13' },
  { label: '流程编号', of: finance('urgentFlowCode'), only: '12 13' },
  { label: '申请人', of: finance('proposer'), only: '12 13' },
  { label: '已回传合同服务总金额', of: finance('contractServiceAmount'), only: '12' },
  { label: '无合同发货到期额度', of: finance('noContractInvalidAmount'), only: '13' },
  {
    // With `acceptType` 2 the row shows the demand's number, otherwise the name of the shop.
    label: (task, money) => (isDemand(task, money) ? '需求编号' : '网点名称'),
    of: (task, money) => (isDemand(task, money) ? task.demandNo : task.networkName),
    only: '14',
  },
  { label: '需求类型', of: finance('demandType'), only: '14', when: isDemand },
  {
    label: '需求/网点收入',
    // Compared with null so that an income of 0 still gets a text. If it is missing, the result is
    // `false`, which `rowsOf` shows as empty.
    of: (_task, { deliveryIncome }) => deliveryIncome != null && `${money(deliveryIncome)}元`,
    only: '14',
  },
  { label: '期望开始时间', of: 'expectedStartTime', only: '6' },
  { label: '期望结束时间', of: 'expectedEndTime', only: '6' },
  { label: '业务级别', of: 'businessLevelName', only: '6' },
  { label: '行业大类', of: 'industrySuperType', only: '6' },
  {
    label: '类型',
    of: ({ isCustomerUser }) => (String(isCustomerUser) === '1' ? '客户' : '用户'),
    only: '1',
  },
  { label: '拜访公司', of: 'visitCompanyName', only: '1', level: { of: 'visitCompanyGrade', type: 1 } },
  { label: '是否在库', of: ({ isInLibrary }) => yes(isInLibrary), only: '2' },
  {
    label: '服务商名称',
    of: 'visitFacilitatorName',
    only: '2',
    level: { of: 'visitFacilitatorGrade', type: 2 },
  },
  { label: '所在省市区', of: ({ area, address }) => [area, address].filter(Boolean).join(''), only: '1 2 3' },
  { label: '拜访对象', of: 'visitObject', only: '1 2' },
  { label: '联系人', of: 'contactName', only: '3' },
  { label: '联系电话', of: 'contactPhone', only: '1 2 3', opens: 'phone' },
  { label: '产品类型', of: 'productTypeName', only: '4' },
  { label: 'JKN/序列号', of: 'jknCode', only: '4' },
  { label: '产品型号', of: 'productModel', only: '4' },
  { label: '是否外协任务', of: 'isExternalName', only: '5' },
  { label: '任务模版', of: ({ templateName }) => templateName || '默认模版', not: '6 15', opens: 'template' },
  { label: '预计工时(h)', of: 'expectHours', not: '15' },
  { label: '抄送', of: 'copyUserNotes', only: '8 9 10 11 12 13 14' },
  { label: '附件信息', of: () => '', not: '6 15', opens: 'files' },
  { label: '场景方案', of: 'projectSceneSolution', only: '15' },
  { label: '剩余可派安装单数量', of: 'installUsableNum', only: '15' },
  { label: '抄送', of: 'copyUserNotes', only: '15' },
]

/** A time as the server writes it; any field may contain one. */
const TIME = /^\d{4}-\d\d-\d\d( \d\d:\d\d(:\d\d)?)?$/

/**
 * Rows without a value are kept with an empty text, so a caller that wants to hide them has to do
 * it.
 */
export function rowsOf(task: TaskDetail): TaskFact[] {
  const kind = getBigTaskType(task.taskTypeId)
  // The finance record may be null; the empty object lets the table's functions read its fields
  // without a check. Inside this function the name hides the imported `money`.
  const money = task.taskCenterFinanceVO ?? {}
  // Splits the list first, because a search in the plain text would find kind "1" in "14 15".
  const has = (kinds: string) => kinds.split(' ').includes(kind)
  // Only `false`, null and undefined become empty; 0 stays "0". Text that is a full date or time
  // is reworded by `sayTime`, in whatever field it stands.
  const text = (value: unknown) =>
    value === false || value == null ? '' : TIME.test(String(value)) ? sayTime(String(value)) : String(value)
  // A row must pass all three conditions, and a missing one passes. With kind "14", a row with
  // `only: '14'` stays, `not: '6 15'` also lets it through, and `only: '12 13'` drops it.
  return ROWS.filter(
    ({ only, not, when }) => (!only || has(only)) && !(not && has(not)) && (!when || when(task, money)),
  ).map(({ label, of, level, opens }) => ({
    label: typeof label === 'string' ? label : label(task, money),
    text: text(typeof of === 'string' ? task[of] : of(task, money)),
    ...(level && { level: { code: text(task[level.of]), type: level.type } }),
    ...(opens && { opens }),
  }))
}
