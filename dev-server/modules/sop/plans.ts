/*
 * Holds the instructions for site work as constant lists of tasks and turns them into plans when
 * asked. The step helper fills in the defaults and keeps the name of a drawing beside the plan;
 * withExamples later replaces that name with the code of a sample photo. Because this happens
 * inside the exported functions, loading the module creates no sample files. The sample codes are
 * kept in a collection, so later plans reuse them.
 */
import type { PictureName } from './drawings'
import type { StepPlan, TaskPlan } from './model'
import { example } from './samples'

/**
 * Lines are put into the list as HTML, not escaped, so they may hold tags such as strong, and a
 * literal angle bracket would be read as markup. The spread of more comes last and overrides the
 * defaults, for example required: false. Samples passed that way are lost, since withExamples sets
 * them again from the picture.
 */
const step = (
  name: string,
  picture: PictureName | '',
  explain: string[],
  more: Partial<StepPlan> = {},
): StepPlan & { picture: PictureName | '' } => ({
  name,
  picture,
  explain: `<ol>${explain.map((line) => `<li>${line}</li>`).join('')}</ol>`,
  evidence: '1',
  required: true,
  samples: [],
  ...more,
})

/** The steps before the start of the work. */
const BEFORE = [
  {
    name: '人员与登高安全',
    steps: [
      step('现场人员合影', 'team', [
        '全体人员站在作业区域前。',
        '安全帽扣紧下颏带，反光背心拉好。',
        '正面拍摄，能看清每个人的脸和装备。',
      ]),
      step('梯子与安全绳检查', 'ladder', [
        '检查梯脚防滑垫、横档和限位撑杆。',
        '安全绳挂扣完好，长度与作业高度相符。',
        '<strong>发现破损时不要使用</strong>，联系项目经理更换。',
      ]),
    ],
  },
  {
    name: '到货与现场条件',
    steps: [
      step('设备外箱与铭牌', 'boxes', ['逐箱核对型号和数量。', '拍摄铭牌，序列号必须清晰。']),
      step(
        '弱电箱供电与网络（含备用回路和物业指定的取电点）',
        'cabinet',
        [
          '打开弱电箱，拍摄全貌。',
          '确认空开容量不小于 16 A，插座有电。',
          '网络未开通时，先联系用户方信息负责人。',
        ],
        { required: false },
      ),
    ],
  },
]

/** The steps for installing cameras. */
const INSTALL = [
  {
    name: '摄像机安装',
    steps: [
      step('支架固定', 'bracket', [
        '按图纸定位，离地 3.2 米。',
        '四颗膨胀螺栓全部拧紧。',
        '用力拉拽支架，不得晃动。',
      ]),
      step('摄像机正面与周边环境', 'mounted', [
        '站在镜头正前方 3 米处拍摄。',
        '画面中能看见参照物，如门头或货架。',
      ]),
      step('线缆穿管与标签', 'cable', [
        '强电与弱电分管敷设，间距不小于 30 厘米。',
        '两端贴标签，编号与点位表一致。',
      ]),
    ],
  },
  {
    name: '接线、调试与清场',
    steps: [
      step('交换机接线', 'switch', ['网线插到底，指示灯亮起。', '按端口表接线，预留最后两个端口。']),
      step('监控画面预览', 'preview', ['在录像机上打开四分屏。', '核对每路画面的点位名称和时间。']),
      step('夜间补光效果', 'night', ['关闭现场照明后拍摄。', '无夜间点位时，标记为“无此项内容”。'], {
        required: false,
      }),
      step(
        '现场清理',
        'tidy',
        ['收回工具和包装，清扫地面。', '离开前把作业区域拍一遍；录像请在上一页点“添加”，再点“上传视频”。'],
        {
          evidence: '3',
          required: false,
        },
      ),
    ],
  },
]

/** The steps at each point of an order. */
const POINT = [
  {
    name: '摄像机安装',
    steps: [
      INSTALL[0]!.steps[0]!,
      INSTALL[0]!.steps[1]!,
      step('点位标签', 'cable', ['标签贴在支架正面，编号与点位表一致。'], { required: false }),
    ],
  },
  {
    name: '调试',
    steps: [
      step('画面预览与时间', 'preview', ['画面清晰、无遮挡。', '核对点位名称和时间。']),
      step('镜头角度说明', '', ['镜头对准出入口，下缘距地面约 0.5 米。', '逆光时打开宽动态。'], {
        evidence: '0',
        required: false,
      }),
    ],
  },
]

/**
 * The last step has no picture, so its samples stay empty. With evidence '2' the overview reports
 * picSelected as false for it.
 */
const VEHICLE = [
  {
    name: '车载主机安装',
    steps: [
      step('主机固定与接线', 'switch', ['主机固定在副驾座椅下方，螺丝全部拧紧。', '取电处加装保险丝。']),
      step('驾驶员监测镜头', 'mounted', ['镜头正对驾驶员面部，不遮挡仪表。']),
      step('路试视频', '', ['启动车辆，录下开机、定位和四路画面。'], { evidence: '2', required: false }),
    ],
  },
]

/**
 * The seed adds this plan under FEEDBACK.process without a point id, beside the steps that belong
 * to the points.
 */
const PROCESS = [
  {
    name: '过程资料',
    steps: [
      step('隐蔽工程照片', 'cable', ['吊顶和线槽封闭前拍摄，能看清线管走向。']),
      step('设备配置清单', 'boxes', ['导出录像机的通道配置，拍照或上传截图。'], { required: false }),
    ],
  },
]

/**
 * Both steps keep the default required: true, so the fault and the result of the repair must both
 * be answered.
 */
const MAINTAIN = [
  {
    name: '故障处理',
    steps: [
      step('故障设备现状', 'mounted', ['拍摄故障设备和周边环境。']),
      step('处理后画面', 'preview', ['确认画面恢复，核对时间。']),
    ],
  },
]

/**
 * Two of the three steps are required, so progress can reach 1 without the cable route.
 */
const SURVEY = [
  {
    name: '现场勘测',
    steps: [
      step('点位与安装位置', 'mounted', ['每个点位拍一张，画面中能看见参照物。', '写明安装高度。']),
      step('取电位置与网络接口', 'cabinet', ['拍摄取电点和弱电箱全貌。', '确认网络是否已开通。']),
      step('走线路径', 'cable', ['拍下吊顶、线槽和需要穿墙的位置。'], { required: false }),
    ],
  },
]

/**
 * Builds new step objects instead of changing the given ones. This matters because POINT reuses
 * two step objects of INSTALL, and because the constants must still have their picture at the next
 * call. An empty picture gives an empty list of samples.
 */
const withExamples = (tasks: { name: string; steps: ReturnType<typeof step>[] }[]): TaskPlan[] =>
  tasks.map(({ name, steps }) => ({
    name,
    steps: steps.map(({ picture, ...plan }) => ({ ...plan, samples: picture ? [example(picture)] : [] })),
  }))

export const beforePlan = () => withExamples(BEFORE)
export const installPlan = () => withExamples(INSTALL)
/**
 * Gives a point 5 steps in 2 tasks, 3 of them required.
 */
export const pointPlan = () => withExamples(POINT)
export const vehiclePlan = () => withExamples(VEHICLE)
export const processPlan = () => withExamples(PROCESS)
export const surveyPlan = () => withExamples(SURVEY)
export const maintainPlan = () => withExamples(MAINTAIN)
