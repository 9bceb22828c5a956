/** Tasks, problems and service logs at a site. */
import {
  confirm,
  getAppListProblem,
  getAppListTask,
  getTaskCount,
  getTaskDetail,
  onSitaddlog,
  onSitselectlog,
  onSitselectlognum,
  problemDetail,
  saveProblem,
  selectProducts,
  taskDetailUpdate,
} from '../../../src/api/resident'
import { TASK, TASK_TEXTS, type LogPicture, type SiteTask } from '../../../src/api/records/resident'
import { date } from '../../../src/lib/date'
import { now } from '../../clock'
import { on, page, refuse } from '../../on'
import { users, type User } from '../../who'
import { downloadAddress, storedFiles } from '../files'
import { isOurs, USUAL } from '../goods/library'
import { nextCode } from '../orders/model'
import {
  dayOf,
  logs,
  monthOf,
  PROBLEM,
  PROBLEM_TEXTS,
  problems,
  residentOf,
  tasks,
  tasksOf,
  type Problem,
  type Task,
} from './model'

/**
 * Gives the codes back unchanged when each has a stored file. An empty list passes too, so a
 * caller that needs at least one picture checks the length itself.
 */
const stored = (codes: string[]) =>
  codes.every((code) => storedFiles.get(code)) ? codes : refuse('照片文件不存在，请重新上传')

// ---- Tasks ----

const shown = (task: Task, origin: string): SiteTask => ({
  taskNo: task.taskNo,
  taskState: TASK_TEXTS[task.state],
  urgency: task.urgency,
  expectedCompletionTime: task.expected,
  taskContent: task.content,
  actualCompletionTime: task.done ? date(task.done) : '',
  result: task.result ?? '',
  feedbackFile: task.feedbackFile ?? '',
  uploadFileDTOS: task.files.map((code) => {
    // The stored name joins the code to the ending of the uploaded name: code "a1" with
    // "door.front.jpg" gives "a1.jpg", because only the part after the last dot counts.
    const attachName = storedFiles.get(code)?.name ?? ''
    const suffixName = attachName.split('.').at(-1)!
    const storeName = `${code}.${suffixName}`
    return { id: code, attachName, suffixName, storeName, downloadUrl: origin + downloadAddress(code) }
  }),
})

/**
 * A task of another user gets the same refusal as a number that doesn't exist, so the answer
 * doesn't tell whether the number is in use.
 */
const taskOf = ({ id }: User, taskNo: string) => {
  const task = tasks.get(taskNo)
  return task?.userId === id ? task : refuse('任务不存在')
}

on(getTaskCount, ({ user }) => ({
  toBeSignedNum: tasksOf(user.id, TASK.toSign).length,
  inProcessNum: tasksOf(user.id, TASK.inProcess).length,
}))

on(getAppListTask, ({ data, user, origin }) => {
  const rows = tasksOf(user.id, data.taskState).sort((a, b) => b.time - a.time)
  const { list, total } = page(rows, data)
  return { list: list.map((task) => shown(task, origin)), total }
})

on(getTaskDetail, ({ data, user, origin }) => shown(taskOf(user, data.taskNo), origin))

on(taskDetailUpdate, ({ data, user }) => {
  const task = taskOf(user, data.taskNo)
  // Signing may be repeated while the task is in process, but a finished task can't go back.
  // `void` keeps the assigned state from becoming the handler's return value.
  if (data.taskState === TASK.inProcess) {
    if (task.state === TASK.done) refuse('任务已完成')
    return void (task.state = TASK.inProcess)
  }
  if (data.taskState !== TASK.done) refuse('任务状态无法识别')
  // A task must be signed before it can be finished, so its state moves from toSign to inProcess
  // to done. The refusal tells a second finish apart from a missing signature.
  if (task.state !== TASK.inProcess) refuse(task.state === TASK.done ? '任务已完成' : '请先签收任务')
  if (!data.result) refuse('请填写任务反馈')
  // Splitting an empty text gives one empty code. The filter drops it, so that a feedback without
  // pictures reaches the request to choose some and isn't refused for a missing file.
  const codes = stored((data.feedbackFile ?? '').split(',').filter(Boolean))
  if (!codes.length) refuse('请选择反馈图片')
  // The record changes only after the checks above, so a refused call leaves the task as it was.
  // `join()` writes the codes with commas, the form in which they came.
  Object.assign(task, { state: TASK.done, result: data.result, feedbackFile: codes.join(), done: now() })
})

// ---- Problems ----

const TYPE_TEXTS: Record<string, string> = { '01': '软件平台', '02': '硬件产品' }

/**
 * Shared by the list and the detail view, so both show a problem's state, time and reporter in the
 * same way.
 */
const rowOf = ({ problemNo, description, state, time, userId }: Problem) => ({
  problemNo,
  problemDescription: description,
  problemState: PROBLEM_TEXTS[state],
  problemTime: date(time, 'yyyy-MM-dd hh:mm'),
  notesName: users.get(userId)?.name ?? '',
})
const problemOf = ({ id }: User, problemNo: string) => {
  const problem = problems.get(problemNo)
  return problem?.userId === id ? problem : refuse('问题不存在')
}

// Each filter lets everything through when its value is empty; an empty word is contained in any
// description. The word is compared without regard to case or outer spaces, and `startTime` must
// equal the month text that `monthOf` makes.
on(getAppListProblem, ({ data, user }) => {
  const { problemState, startTime, problemDescription = '' } = data
  const word = problemDescription.trim().toLowerCase()
  const rows = problems
    .filter((one) => one.userId === user.id && (!problemState || one.state === problemState))
    .filter((one) => one.description.toLowerCase().includes(word))
    .filter((one) => !startTime || monthOf(one.time) === startTime)
    .sort((a, b) => b.time - a.time)
  const { list, total } = page(rows, data)
  return { list: list.map(rowOf), total }
})

const PLATFORMS = [
  { productModel: 'LT-VMS', productName: '视频管理平台', sapCode: '398000401' },
  { productModel: 'LT-ACS', productName: '门禁管理平台', sapCode: '398000402' },
  { productModel: 'LT-OPS', productName: '设备运维平台', sapCode: '398000403' },
]
/**
 * An LT-VMS entry becomes the name "LT-VMS 视频管理平台", the id "P398000401" and the type "01". Goods
 * without a SAP code use their model in both codes. They can't be taken for a platform, since the
 * three platforms have codes.
 */
const products = [...USUAL.filter(isOurs), ...PLATFORMS].map(({ productModel, productName, sapCode }) => ({
  productName: `${productModel} ${productName}`,
  productId: `P${sapCode || productModel}`,
  materialCode: sapCode || productModel,
  productType: PLATFORMS.some((one) => one.sapCode === sapCode) ? '01' : '02',
}))
on(selectProducts, ({ user }) => {
  residentOf(user)
  return { list: products }
})

on(saveProblem, ({ data, user }) => {
  residentOf(user)
  if (!data.problemDescription) refuse('请输入问题描述')
  if (!TYPE_TEXTS[data.productType]) refuse('产品类型无法识别')
  const product = products.find(({ productId }) => productId === data.productId)
  // A site without a list of products has no model to choose.
  if (!product && data.productId) refuse('产品型号无法识别')
  // The pictures are checked while the record is being built, before `add` runs, so a missing file
  // means that no problem is saved.
  problems.add({
    problemNo: nextCode('WT'),
    userId: user.id,
    state: PROBLEM.inProcess,
    time: now(),
    result: '',
    description: data.problemDescription,
    productType: data.productType,
    productModel: product?.productName ?? '',
    productId: product?.productId ?? '',
    pictures: stored(data.uploadFileDTOS.map(({ attachCode }) => attachCode)),
  })
})

/** The app has one text for both. */
const resultOf = ({ result, solution }: Problem) =>
  result && solution ? `${solution}\n\n技术支持答复：${result}` : (solution ?? result)

on(problemDetail, ({ data, user }) => {
  const problem = problemOf(user, data.problemNo)
  // The newest state comes from `rowOf`, the long text from `resultOf`: before the user has
  // confirmed there is no solution, and the support's result stands alone.
  return {
    ...rowOf(problem),
    productType: TYPE_TEXTS[problem.productType]!,
    productModel: problem.productModel,
    result: resultOf(problem),
    updateTime: problem.updated ? date(problem.updated) : '',
    uploadFileDTOS: problem.pictures.map((attachCode) => ({
      attachCode,
      downloadUrl: downloadAddress(attachCode),
      attachName: storedFiles.get(attachCode)?.name ?? '',
    })),
  }
})

on(confirm, ({ data, user }) => {
  const problem = problemOf(user, data.problemNo)
  // Closing is final. A second confirmation is refused, so the first solution and its time stay as
  // they are.
  if (problem.state === PROBLEM.closed) refuse('问题已关闭')
  if (!data.result) refuse('处理过程及结果不能为空')
  // Exactly 300 characters still pass; 301 are refused.
  if (data.result.length > 300) refuse('处理过程及结果最多300字')
  Object.assign(problem, { state: PROBLEM.closed, solution: data.result, updated: now() })
})

// ---- Logs ----

on(onSitselectlognum, ({ user }) =>
  [...new Set(logs.filter((one) => one.userId === user.id).map((one) => dayOf(one.time)))]
    .sort()
    .map((time) => ({ time })),
)

// Only the first ten characters of the given time count, so "2030-05-01 08:30:00" finds the logs
// of the day "2030-05-01". The pictures go out as JSON text, the form in which onSitaddlog
// receives them.
on(onSitselectlog, ({ data, user }) =>
  logs
    .filter((one) => one.userId === user.id && dayOf(one.time) === String(data.time).slice(0, 10))
    .sort((a, b) => b.time - a.time)
    .map(({ time, content, pictures }) => ({
      logContent: content,
      logTime: date(time),
      logFile: JSON.stringify(
        pictures.map(({ fileName, uid }): LogPicture => ({ fileName, uid, url: downloadAddress(uid) })),
      ),
    })),
)

on(
  onSitaddlog,
  ({ data, user }) => {
    residentOf(user)
    if (!data.logContent) refuse('请输入日志内容')
    if (data.logContent.length > 300) refuse('最多输入300字')
    const given = JSON.parse(data.logFile) as Partial<LogPicture>[]
    // Valid JSON needn't be a list, so an object or null is refused here before `map` is called.
    // Five pictures pass, a sixth doesn't.
    if (!Array.isArray(given) || given.length > 5) refuse('最多上传5张图片')
    // Only the name and the id are kept; onSitselectlog makes the address anew. An entry without
    // an id gets the text "undefined", which the next check looks up like any other code.
    const pictures = given.map((one) => ({ fileName: String(one?.fileName ?? ''), uid: String(one?.uid) }))
    // Called for its refusal only. It has to come before `logs.add`, or a log could point to files
    // that don't exist.
    stored(pictures.map(({ uid }) => uid))
    logs.add({ userId: user.id, time: now(), content: data.logContent, pictures } as never)
  },
  { stores: { logFile: 'jsonList' } },
)
