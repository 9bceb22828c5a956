/** The codes of a project's tasks with their names, for app and server. */

interface Option<Key> {
  key: Key
  name: string
}

const option = <Key>([key, name]: [Key, string]): Option<Key> => ({ key, name })

/** The states, in the order of the filter. */
export const orderStatusOption = (
  [
    [0, '草稿'],
    [20, '待调度'],
    [30, '待签收'],
    [40, '执行中'],
    [50, '待验收'],
    [60, '已完成'],
    [10, '已关闭'],
  ] as [number, string][]
).map(option)

export const durationStateOptions = (
  [
    ['0', '正常'],
    ['1', '紧急'],
    ['2', '延误'],
  ] as [string, string][]
).map(option)

export const importanceOptions = (
  [
    ['0', '低'],
    ['1', '中'],
    ['2', '高'],
  ] as [string, string][]
).map(option)

export const taskTypeOptions = [
  '客用户拜访',
  '服务商拜访',
  '现场勘测',
  '现场质检',
  '试点实施',
  '问题处理',
  '方案设计',
  '系统调试',
  '图纸设计',
  '数据治理',
  '项目派工',
  '资料整理',
  '应收跟进',
  '进度跟进',
  '验收跟进',
  '培训赋能',
  '信息收集',
  '其他',
].map((name, index) => option([String(index + 1), name]))

const BIG: Record<string, string> = {
  '': '',
  1: '1',
  2: '2',
  3: '3',
  4: '3',
  5: '3',
  6: '4',
  19: '6',
  501: '7',
  502: '7',
  503: '7',
}

/** The category of a kind of task, which decides the fields of its row and page. */
export function getBigTaskType(code: string | number | null | undefined): string {
  const text = String(code ?? 'none')
  const own = Number(text)
  return own >= 602 && own <= 609 ? String(own - 594) : (BIG[text] ?? '5')
}
