/*
 * Fills the dev server with sample child projects, their tasks, forms, files and papers, and
 * offers a separate scenario with very large forms. Task states aren't written directly but
 * reached by playing the actions of `tasks.ts` in the order these demand, so logs, messages and
 * form versions arise as they do in use. Sample answers flow from `answered` through `filled` into
 * `submit`, which checks them like the answers of a person. Past events run inside `at` with a
 * time before now, and the date helpers count from the day that `now()` gives when they are
 * called.
 */
import { FORM, type Checkup, type FormAnswer, type FormFile } from '../../../src/api/records/form'
import { date } from '../../../src/lib/date'
import { DAY, HOUR } from '../../../src/lib/time'
import { at, now } from '../../clock'
import { scenario, seed } from '../../scenarios'
import { who, type User } from '../../who'
import { madeFile, storedFiles } from '../files'
import { quantities } from '../goods/quantities'
import { USUAL } from '../goods/library'
import { quantitiesOf } from '../goods/samples'
import { deliver } from '../goods/site'
import { messages } from '../notices/messages'
import { siteOf } from '../orders/model'
import { putPaper } from '../orders/papers'
import { check, everything, old, short, survey } from './forms'
import { accept, appointManager, give, handOver, sendBack, signForProject } from './life'
import { begin, CHAIN, newProject } from './begin'
import { groupsOf, orderOfProject, type ChildProject, type Group, type TaskOrder } from './model'
import {
  acceptTask,
  requestDelay,
  closeTask,
  raise,
  returnTask,
  saveForm,
  sign,
  submit,
  typeNames,
  type NewTask,
} from './tasks'

/**
 * The name is read back from `storedFiles` by the code, and is empty if the code isn't found
 * there.
 */
const file = (attachCode: string): FormFile => ({
  attachCode,
  url: '',
  name: storedFiles.get(attachCode)?.name ?? '',
})

/**
 * Gives the bare code, which `handOver` takes in its lists; `picture` wraps the same code as a
 * file for the answers of a form.
 */
const photo = (title: string, hue = 200) =>
  madeFile(`${title}.jpg`, { picture: { scene: 'store', title, line: '青禾书局', hue, taken: true } })
    .attachCode

const picture = (title: string) => file(photo(title))

/** The form with sample answers to all questions. */
function answered(task: TaskOrder, fails = false): Group[] {
  // One name for each branch of `paper` below, which picks the content by the ending. The text
  // file matches none of the tested endings and so gets the last branch.
  const documents = ['点位图.pdf', '设备清单.xlsx', '开工函.docx', '布线说明.txt', '弱电间.png']
  const paper = (name: string) =>
    file(
      madeFile(
        name,
        name.endsWith('pdf')
          ? { pdf: [{ title: '点位图', text: ['一层|6 台', '二层|4 台'] }] }
          : name.endsWith('xlsx')
            ? {
                excel: [
                  ['设备', '数量'],
                  ['半球摄像机', 6],
                ],
              }
            : name.endsWith('docx')
              ? { word: [{ title: '开工函', text: ['请门店予以配合。'] }] }
              : name.endsWith('png')
                ? { picture: { scene: 'cabinet', title: '弱电间', hue: 200, taken: true } }
                : { text: '主干走桥架，支线穿管。' },
      ).attachCode,
    )
  // Keyed by the type of the question. `answered` calls the entry without testing that it exists,
  // so a form with a type that is missing here makes the seeding throw.
  const answerTo: Record<string, (title: string) => FormAnswer> = {
    [FORM.text]: () => '已按要求完成，现场已与店长确认。',
    [FORM.pictures]: (title) => [picture(title), picture(`${title} 近景`)],
    [FORM.single]: () => '1',
    [FORM.multiple]: () => ['人字梯', '冲击钻'],
    // The hour may be a fraction: 10.5 is half past ten of the current day.
    [FORM.date]: () => minute(0, 10.5),
    [FORM.files]: () => documents.map(paper),
    [FORM.stars]: () => 4,
    // `verdictOf` in `tasks.ts` reads `qualified`: 1 is passed and 0 is failed. The text and the
    // photos of a failure are what `raiseMending` carries over into the correcting task.
    [FORM.checkup]: (title): Checkup =>
      fails && title.includes('标签')
        ? { qualified: 0, feedback: '二层三根线缆没有标签', fileList: [picture(title)] }
        : { qualified: 1, feedback: '', fileList: [] },
    [FORM.select]: () => ['门店宽带'],
    [FORM.selectMany]: () => ['网线', '支架'],
    [FORM.number]: () => 8,
    [FORM.place]: () => ({ address: '江苏省苏州市姑苏区观前街 120 号' }),
  }
  // Groups and questions are copied, so the objects from `groupsOf` stay without answers. Setting
  // `isShow` makes questions that depend on another one count as visible; `isOpen` in `tasks.ts`
  // would otherwise skip them.
  return groupsOf(task).map((group) => ({
    ...group,
    rightTaskItem: group.rightTaskItem.map((item) => ({
      ...item,
      isShow: true,
      feedback: answerTo[item.type]!(item.title),
    })),
  }))
}

/**
 * Builds what `submit` and `saveForm` expect from a page. It has to be called right before them,
 * because it takes over the task's current version, and a save in between would raise that version
 * and get the form refused as changed.
 */
const filled = (task: TaskOrder, fails = false) => {
  const groups = answered(task, fails)
  const items = groups.flatMap(({ rightTaskItem }) => rightTaskItem)
  // The answers are keyed by `uniqueValue`, so two questions with the same key would leave just
  // the later answer. Old forms send the whole groups instead of this map.
  const answers = Object.fromEntries(items.map(({ uniqueValue, feedback }) => [uniqueValue, feedback]))
  return {
    templateInfo: JSON.stringify(groups),
    feedbackInfo: JSON.stringify(task.old ? groups : answers),
    formVersion: task.version,
  }
}

/** A time, given by the number of days from today and the hour; and a date without a time. */
const moment = (days: number, hour: number) =>
  date(new Date(now()).setHours(0, 0, 0, 0) + days * DAY + hour * HOUR)
/**
 * Keeps the first 16 characters, which cuts the text after the minutes.
 */
const minute = (days: number, hour: number) => moment(days, hour).slice(0, 16)
/**
 * Counting to noon leaves room on both sides: a clock change of an hour within the span can't push
 * the result into a neighbouring date.
 */
const day = (days: number) => moment(days, 12).slice(0, 10)

/** The end time is the time of the submission. */
const finish = () => ({ realityHours: '6.5', realityEndTime: date(now()), remark: '' })

/** A task that was accepted, submitted and approved. */
function finished(project: ChildProject, by: User, given: NewTask): TaskOrder {
  // The order is forced by the state checks: `raise` leaves the task to be signed, `sign` demands
  // that state, `submit` demands a task in work, and `acceptTask` demands a submitted one. A
  // swapped call would be refused.
  const task = raise(project, given)
  sign(task, by)
  submit(task, by, { ...filled(task), ...finish() })
  acceptTask(task)
  return task
}

/**
 * Returns the project so that the call can be passed straight to `accept`. New files are made on
 * every call, so a second handover after a return has its own sheet and photos.
 */
function handedOver(project: ChildProject, by: User): ChildProject {
  const sheet = madeFile('项目验收单.pdf', {
    pdf: [
      { title: '项目验收单', text: [`项目|${siteOf(orderOfProject(project)).networkName}`, '结论|合格'] },
    ],
  })
  handOver(project, by, [sheet.attachCode], [photo('门头'), photo('收银区'), photo('弱电间')])
  return project
}

/** The additional fields of each kind of task. */
const facts = (): Record<string, Partial<TaskOrder>> => ({
  1: {
    facts: {
      visitCompanyName: '青禾书局连锁（江苏）有限公司',
      visitCompanyGrade: '0',
      isCustomerUser: '1',
      visitObject: '工程部 许经理',
      contactPhone: '13900000201',
      area: '江苏省苏州市姑苏区',
      address: '观前街 120 号',
    },
  },
  2: {
    facts: {
      visitFacilitatorName: '苏州云启智能工程有限公司',
      visitFacilitatorGrade: '30',
      isInLibrary: '1',
      visitObject: '项目部',
      contactPhone: '13900000202',
      area: '江苏省苏州市吴中区',
      address: '星湖街 218 号',
    },
  },
  6: { facts: { productTypeName: '半球摄像机', productModel: 'LT-D210', jknCode: 'LT2611037' } },
  7: { facts: { isExternalName: '否' } },
  19: {
    facts: {
      sceneSolution: '连锁门店-视频监控',
      bizOpptyBranch: '江苏业务中心',
      businessLevelName: 'A 级',
      industrySuperType: '零售',
      deliveryTransMaintManager: '罗青禾',
    },
  },
  501: { facts: { assignTime: moment(-1, 9), ...service() } },
  502: { facts: { finishTimeRequire: moment(3, 18), ...service() } },
  503: { facts: { arriveTimeRequire: moment(1, 9), ...service() } },
  602: { finance: { contractBackTime: day(-13), isBackMoneyConfig: '1' } },
  603: {
    facts: {
      sceneSolution: '连锁门店',
      bizOpptyBranch: '江苏业务中心',
      industrySupertype: '零售',
      bizOpptyOwnerNotesHa: '孟晚秋',
    },
    finance: { projectSignForTime: day(-12), isSopConfig: '0' },
  },
  605: {
    finance: {
      serviceTotalAmount: 86_000,
      contractAmount: 80_000,
      noContractValidAmount: 6000,
      urgentFlowAmount: 0,
    },
  },
  606: {
    finance: {
      urgentFlowAmount: 20_000,
      invalidTime: day(30),
      urgentFlowCode: 'JY20261208',
      proposer: '孟晚秋',
      contractServiceAmount: 42_000,
    },
  },
  607: {
    finance: {
      invalidTime: day(13),
      urgentFlowCode: 'JY20261209',
      proposer: '裴志远',
      noContractInvalidAmount: 3000,
    },
  },
  608: {
    facts: { demandNo: 'XQ202612080012' },
    finance: { acceptType: '2', demandType: '安装', deliveryIncome: 5200 },
  },
  609: { facts: { projectSceneSolution: '连锁门店-客流统计', installUsableNum: 12 } },
})

/**
 * The fields that the three kinds of service tasks share. The time is worked out on the call: ten
 * o'clock three days before the current day.
 */
function service() {
  return {
    soCreateTime: moment(-3, 10),
    soCreateUser: '罗青禾',
    taskNo: 'SO2026123001',
    rmName: '韩江雪',
    exceptionType: '超期预警',
    abnormalReasonName: '未按时上门',
    abnormalReasonTwoName: '人员不足',
    taskDescription: '服务单即将超期，请确认上门时间。',
  }
}

/**
 * `fill` cycles through these by `index % 4`, so tasks 3, 7, 11 and so on get the long last text.
 */
const WORDS = [
  '核对点位与平面图，标出与现场不符的位置。',
  '与店长确认开业时间，安排夜间施工。',
  '收集门店网络参数，交给调试工程师。',
  '整理竣工资料，包括点位图、设备清单、线缆标签表和门店人员签字的培训记录，缺一不可。',
]

/** Sixty tasks of every kind, in all states, on time and late. */
function fill(project: ChildProject, engineer: User, other: User): void {
  // Kinds 1 to 18, followed by the twelve keys of `typeNames` in ascending order, 30 in total. The
  // 54 tasks of the loop therefore cover each kind once and the first 24 twice.
  const kinds = [...Array.from({ length: 18 }, (_, index) => String(index + 1)), ...Object.keys(typeNames)]
  // Handlers are stored as ids, not as users.
  const both = [engineer.id, other.id]
  const attached = madeFile('施工要求.pdf', {
    pdf: [{ title: '施工要求', text: ['穿管敷设，两端贴标签。'] }],
  })
  // Worked out once, before the loop moves the time, so the dates in these fields count from the
  // present day and not from the day on which a task was created.
  const told = facts()
  for (let index = 0; index < 54; index++) {
    const taskTypeId = kinds[index % kinds.length]!
    // Tasks are five hours apart, from 300 hours ago for index 0 to 35 hours ago for index 53. The
    // project began 14 days ago, so even the first task is younger than it. With deadlines 3 to 11
    // days after creation, index 0 is 9.5 days late, while index 53 has more than nine days left.
    at(now() - (60 - index) * 5 * HOUR, () => {
      const by = engineer
      // The fields from `told` are spread last and win over those above. Kinds without an entry
      // there spread nothing.
      const task = raise(project, {
        taskTypeId,
        content: WORDS[index % WORDS.length]!,
        importance: (['1', '2', '0'] as const)[index % 3]!,
        start: now(),
        end: now() + (3 + (index % 9)) * DAY,
        groups: taskTypeId === '4' ? check() : short('完成情况'),
        templateName: index % 4 ? '通用任务模版' : '',
        files: index % 3 ? [] : [{ name: '施工要求.pdf', attachCode: attached.attachCode }],
        ...told[taskTypeId],
      })
      // 0 stays to be signed, 1 is in work, 2 is closed, 3 waits for acceptance, and 4 and 5 are
      // accepted. As 30 kinds are a multiple of 6, a kind that comes twice gets the same state
      // both times: kind 1 has index 0 and 30, both unsigned.
      const state = index % 6
      if (state === 0) return
      sign(task, by)
      if (state === 1) return
      if (state === 2) return closeTask(task)
      submit(task, by, { ...filled(task), ...finish() })
      if (state === 3) return
      acceptTask(task)
    })
  }
  // Six more tasks, nine to four hours old, which complete the sixty. They are signed but left in
  // work, and the task is returned so that later steps can go on with it at the present time.
  const open = (hours: number, given: NewTask) =>
    at(now() - hours * HOUR, () => {
      const task = raise(project, given)
      sign(task, engineer)
      return task
    })
  open(9, { taskTypeId: '3', content: '复核二层活动区点位。', groups: old(), old: true })
  const late = open(8, { taskTypeId: '8', content: '调试客流统计，与收银系统对时。', groups: short('调试') })
  // The new deadline must be later than the current one, or the request is refused. The task was
  // raised 8 hours ago with the default of 5 days, so 9 days from now is enough.
  requestDelay(late, engineer, now() + 9 * DAY, '门店宽带尚未开通，运营商答复下周施工。')
  const back = open(7, {
    taskTypeId: '5',
    content: '试点安装两台客流相机。',
    groups: everything(),
  })
  // Ends in work again, but with stored answers, a form version of 1 and the finish data of the
  // submission, as `returnTask` changes nothing but the state.
  submit(back, engineer, { ...filled(back), ...finish() })
  returnTask(back, '全景照片看不出安装高度，请补拍。')
  open(6, { taskTypeId: '4', content: '自检全部点位。', groups: check() })
  // Naming the handlers replaces the default, which is the project's manager alone. `raise` also
  // adds both to the team.
  open(5, {
    taskTypeId: '5',
    content: '安装一层设备并与店长交接。',
    groups: everything(),
    handlers: both,
  })
  open(4, {
    taskTypeId: '3',
    content: '逐层勘测门店，记录弱电条件。',
    groups: survey(),
    handlers: both,
  })
}

/**
 * The messages of `tasks.ts` are among these: 70002 for a new task, 70003 for deadlines and other
 * news, 61002 for a returned task. A new kind of message there has to be added here, or its old
 * messages stay unread.
 */
const PROJECT_SCENES = [70000, 61785, 61786, 70002, 70003, 61002]

/** Seeded after all other modules with orders, since some of these expect the newest orders to be theirs. */
const ORDERLY = [
  'changes',
  'people',
  'persons',
  'goods',
  'repairs',
  'bindingReports',
  'policies',
  'exitchecks',
  'amounts',
  'messages',
  'im',
  'meetings',
  'classic',
  'papers',
  'pool',
  'appraisals',
]

seed('childProjects', ORDERLY, () => {
  const engineer = who('13900000001')!
  const colleague = who('13900000011')!
  const [wang, third, fourth, fifth] = ['200101', '200104', '200004', '200001'].map((id) => who(id)!)
  const last = who('200003')!
  // A very long name, for seeing how the pages cope with it.
  const long = '青禾书局太湖新城旗舰店（含地下书库、儿童活动区、二层讲堂与屋顶花园咖啡）'

  putPaper(CHAIN, '青禾书局门店施工标准.pdf', {
    pdf: [{ title: '门店施工标准', text: ['书架上方不得走明线。', '收银区须留两个网口。'] }],
  })
  putPaper(CHAIN, '门店点位平面图.png', {
    picture: {
      scene: 'store',
      title: '一层点位',
      line: '半球 6，枪机 2',
      taken: true,
      width: 1500,
      height: 1000,
    },
  })

  // The main project, with `engineer` as the manager and five helpers. `fill` depends on this
  // choice: its tasks go to the manager by default, and `requestDelay` refuses anybody who isn't a
  // handler.
  const full = at(now() - 14 * DAY, () =>
    begin(newProject('WD7300', '青禾书局观前街店', { priceMode: '10' }), engineer, [
      colleague,
      third!,
      fourth!,
      fifth!,
      last,
    ]),
  )
  quantities.add(quantitiesOf(full.taskNo, 24, { required: [] }))
  fill(full, engineer, colleague)
  const order = orderOfProject(full)
  order.materials = [
    {
      thirdLevel: '六类网线',
      brand: '澜图',
      specifications: 'CAT6 305 米',
      amount: '4',
      unit: '箱',
      attachCode: '',
    },
    { thirdLevel: 'PVC 线管', brand: '', specifications: 'Φ20', amount: '120', unit: '米', attachCode: '' },
  ]
  // The first material is partly delivered, with 2 sent and 1 arrived. The others have arrived in
  // full, such as 5 of 5 for index 3.
  for (const [index, material] of USUAL.entries())
    deliver(order, material, { sent: 2 + index, arrived: index ? 2 + index : 1 })

  // A project in each state, each with something special.
  const ago = <T>(days: number, play: () => T) => at(now() - days * DAY, play)
  // The first four projects each stop one action later than the one before: created, given to a
  // provider, signed for, manager appointed. The others go through `begin`, which brings them into
  // work.
  ago(0.1, () => newProject('WD7301', '青禾书局昆山巴城店'))
  ago(0.2, () => give(newProject('WD7302', long, { from: 3, to: 30, amount: 68_000 }), engineer.supplierId))
  ago(1, () => {
    const project = newProject('WD7303', '青禾书局木渎店')
    give(project, engineer.supplierId)
    signForProject(project)
  })
  ago(2, () => {
    const project = newProject('WD7304', '青禾书局盛泽店')
    give(project, engineer.supplierId)
    signForProject(project)
    appointManager(project, wang!.id)
  })
  ago(6, () => {
    const priced = begin(
      newProject('WD7305', '青禾书局狮山店', { priceMode: '20', amount: 23_500 }),
      engineer,
    )
    quantities.add(quantitiesOf(priced.taskNo, 12, { required: [] }))
    finished(priced, engineer, { taskTypeId: '3', content: '勘测门店。', groups: survey() })
  })
  ago(5, () => {
    const locked = begin(newProject('WD7306', '青禾书局甪直古镇店'), engineer)
    raise(locked, { taskTypeId: '3', content: '勘测门店。', groups: survey() })
    // Set last, when the task exists already. `steps.ts` offers new tasks just for projects that
    // aren't locked.
    orderOfProject(locked).locked = true
  })
  ago(20, () => {
    const late = begin(newProject('WD7307', '青禾书局浒墅关店', { from: 0, to: 15 }), engineer)
    // Raised 20 days ago with the default of 5 days and left unsigned, so it is 15 days late.
    raise(late, { taskTypeId: '8', content: '调试录像主机。', groups: short('调试') })
  })
  ago(9, () => {
    const waiting = begin(newProject('WD7308', '青禾书局斜塘店'), engineer)
    finished(waiting, engineer, {
      taskTypeId: '5',
      content: '安装全部设备。',
      groups: everything(),
    })
    // Handed over, sent back and handed over again, so the project waits for acceptance and has a
    // refusal in its past.
    handedOver(waiting, engineer)
    sendBack(waiting, '验收单缺少店长签字，请补齐。')
    handedOver(waiting, engineer)
  })
  // Projects from the past, six days apart: index 1 lies 36 days back as WD7401, and index 25 lies
  // 180 days back as WD7425.
  for (let index = 1; index <= 25; index++)
    ago(30 + index * 6, () => {
      const number = String(index).padStart(2, '0')
      const project = begin(newProject(`WD74${number}`, `青禾书局第${index}社区店`), wang!, [engineer])
      // Here `wang` is the manager and so the default handler; `engineer` merely helps.
      finished(project, wang!, { taskTypeId: '5', content: '安装并交接。', groups: short('交接') })
      accept(handedOver(project, wang!))
    })
  // The old messages about these projects are marked as read.
  for (const message of messages.filter(({ scene }) => PROJECT_SCENES.includes(scene)))
    if (message.sendTime < now() - 5 * HOUR) message.readFlag = '1'
})

/**
 * For testing that the pages open quickly with a very long form and many pictures; with some small projects for
 * comparison.
 */
scenario('large-projects', () => {
  const engineer = who('13900000001')!
  // Takes the second, third and fourth question of the first group by position, so reordering
  // `everything` changes what kinds of questions the long form has.
  const [, text, pictureItem, single] = everything()[0]!.rightTaskItem
  // In every four questions there are two texts, a single choice and a picture question; 20
  // questions make 10, 5 and 5.
  const questions = Array.from({ length: 20 }, (_, index) => ({
    ...[text, single, pictureItem, text][index % 4]!,
    title: `第${index + 1}题`,
  }))
  // 20 groups of 20 make 400 questions. The keys run on across the groups, so the first question
  // of the second group is `field21`; restarting in each group would make answers overwrite each
  // other.
  const groups = Array.from({ length: 20 }, (_, group) => ({
    title: `第${group + 1}区`,
    groupUniqueKey: `group${group + 1}`,
    rightTaskItem: questions.map((item, index) => ({
      ...item,
      uniqueValue: `field${group * 20 + index + 1}`,
    })),
  }))
  const long = begin(newProject('WD7997', '青禾书局中央书城'), engineer)
  // Signed, because a form can be saved only while its task is in work.
  sign(raise(long, { taskTypeId: '3', content: '勘测全部区域。', groups }), engineer)

  const feedback = Array.from({ length: 40 }, (_, index) => picture(`书架区 ${index + 1}`))
  const rightTaskItem = [{ ...pictureItem!, feedback }]
  // Made once and saved into each task below, so the 50 tasks of WD7999 refer to the same 40
  // pictures, and the pages have 2000 to show.
  const templateInfo = JSON.stringify([{ title: '安装', groupUniqueKey: 'group1', rightTaskItem }])
  for (const [networkNo, count] of [
    ['WD7998', 1],
    ['WD7999', 50],
  ] as const) {
    const project = begin(newProject(networkNo, `青禾书局${count * 40}图店`), engineer)
    for (let index = 0; index < count; index++) {
      const task = raise(project, { taskTypeId: '5', content: `第${index + 1}批设备`, groups: short('安装') })
      sign(task, engineer)
      // A new task has version 0, so 0 is accepted here. The save replaces the short form by the
      // one with pictures, and it must come between signing and closing, as `saveForm` refuses
      // other states.
      saveForm(task, engineer, { templateInfo, feedbackInfo: '{}', formVersion: 0 })
      closeTask(task)
    }
  }
})
