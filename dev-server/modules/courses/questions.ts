/*
 * Turns short, hand-written samples into complete exam questions with ids, types, scores and
 * answers. A caller picks a topic and passes a prefix; questionsOf() then converts the topic's
 * samples in order. The type of a question isn't written down but worked out from its options and
 * their stars. No state is kept, so several exams can share a topic and still have question ids of
 * their own.
 */
import { QUESTION } from '../../../src/api/records/learning'
import type { Asked } from './model'

/** The questions of the exams, by topic. Correct options start with "*". */
type Sample = [title: string, options: string[], why: string]

/**
 * `index` is the question's position in its topic and `of` the prefix of its id. Moving a sample
 * therefore changes the ids of the questions.
 */
const one = (sample: Sample, index: number, of: string): Asked => {
  const [title, options, why] = sample
  // There are letters for five options; a sixth would get no id.
  const ids = ['A', 'B', 'C', 'D', 'E']
  // With stars on the first, second and fourth options this gives A, B and D, stored as "A,B,D".
  // The inner `index` counts options, not questions.
  const right = options.flatMap((option, index) => (option.startsWith('*') ? ids[index]! : []))
  // Tested with endsWith() because the star may still stand in front of the word.
  const judged = options.length === 2 && options.some((option) => option.endsWith('正确'))
  // The check for right-or-wrong comes first, since such a question also has a single correct
  // option. With 20 points each, the five questions of a topic add up to 100.
  return {
    questionId: `${of}-${index + 1}`,
    questionType: judged ? QUESTION.rightOrWrong : right.length > 1 ? QUESTION.several : QUESTION.one,
    title,
    score: 20,
    right: right.join(','),
    why,
    optionList: options.map((option, index) => ({
      optionId: ids[index]!,
      optionName: option.replace(/^\*/, ''),
    })),
  }
}

/**
 * For statements that are true: the answer is "A". With NO it is "B". Both lists are shared by
 * many samples, so they must not be changed in place.
 */
const YES = ['*正确', '错误']
const NO = ['正确', '*错误']

/**
 * `satisfies` checks the samples but keeps the topic names as literal keys, from which About is
 * derived.
 */
const SAMPLES = {
  safety: [
    [
      '发现有人触电，第一步应该做什么？',
      ['伸手把人拉开', '*切断电源', '拨打客户电话', '拍照留证'],
      '先断电，救人的人才不会一起触电。',
    ],
    [
      '进入施工现场前，哪些必须做到？',
      ['*戴好安全帽', '*检查工具绝缘', '先拆除警示标志', '*了解现场危险点'],
      '警示标志只能由负责人确认后移除。',
    ],
    [
      '配电箱门上挂着“有人工作，禁止合闸”，可以在确认没人后自己合闸。',
      NO,
      '只有挂牌的人才能取下牌子并合闸。',
    ],
    [
      '临时用电线路可以从积水中穿过吗？',
      ['可以，线皮是绝缘的', '*不可以，应架空或套管保护', '短时间可以'],
      '破损的线皮在水中会使整片区域带电。',
    ],
    ['隐患没有排除之前，任何人都有权停止作业。', YES, '停工权属于每一个人。'],
  ],
  service: [
    [
      '上门之前应当怎么做？',
      ['直接前往，节省时间', '*提前电话确认时间', '到楼下再联系', '请客户先付款'],
      '客户没有准备好，到了也只能等。',
    ],
    [
      '开始施工前，哪些做法是对的？',
      ['*铺好垫布', '*告知将要断电', '把客户的物品自行搬走', '*说明大概需要多久'],
      '搬动客户物品要先征得同意。',
    ],
    ['客户不在现场时，可以请同事代替客户签字。', NO, '验收单只能由客户本人或他指定的人签字。'],
    [
      '客户问到不归您负责的问题，应当怎么回答？',
      ['“这不归我管”', '*记录下来，告诉他谁会回复', '随口答应'],
      '让客户知道问题有人接手。',
    ],
    ['离开之前要带走包装和废料。', YES, '现场干净是验收的一部分。'],
  ],
  height: [
    ['离地多高就算高处作业？', ['1 米', '*2 米', '3 米', '5 米'], '坠落高度基准面两米及以上就是高处作业。'],
    [
      '安全带应当怎样使用？',
      ['低挂高用', '*高挂低用', '挂在脚手板上', '系在腰上即可'],
      '高挂低用，坠落的距离最短。',
    ],
    ['哪些情况必须停止登高？', ['*六级以上大风', '*雷雨', '*梯子没有人扶', '阴天'], '阴天本身不影响作业。'],
    ['工具可以从高处抛给下面的同事。', NO, '用工具袋或绳子传递。'],
    ['登高之前要检查安全带有没有断线和锈蚀。', YES, '有损伤的安全带当场报废。'],
  ],
  install: [
    [
      '支架装好之后，先做哪一步？',
      ['直接挂设备', '*用力晃动，确认牢固', '先撕保护膜', '先通电'],
      '设备挂上去以后再返工，既危险又费时。',
    ],
    [
      '网线两端应当怎么处理？',
      ['*贴上同样的标签', '*留出余量', '拉得越紧越好', '*水晶头按同一线序'],
      '拉得太紧，维护时无法重新压接。',
    ],
    ['接线时可以先上电再接地。', NO, '先接地，再上电。'],
    [
      '画面偏暗，首先检查什么？',
      ['更换设备', '*镜头保护膜和补光', '升级平台', '重新布线'],
      '最常见的原因是保护膜没有撕掉。',
    ],
    ['安装完成后要拍照留存铭牌和整体效果。', YES, '照片是验收和以后维护的依据。'],
  ],
  network: [
    [
      '两台设备的地址相同会怎样？',
      ['速度加倍', '*轮流掉线', '没有影响', '自动修复'],
      '地址冲突时，两台设备会互相抢占。',
    ],
    [
      '设备在平台上离线，可以先查哪些？',
      ['*供电', '*网线和交换机指示灯', '*地址和网关', '外壳颜色'],
      '从近到远，从简单到复杂。',
    ],
    ['出厂口令在交付之前必须修改。', YES, '出厂口令谁都能查到。'],
    ['用什么命令确认设备在不在线？', ['*ping', 'format', 'print', 'copy'], 'ping 通说明网络是通的。'],
    ['摄像机可以不经客户同意直接接入外网。', NO, '接入外网要由客户书面确认。'],
  ],
} satisfies Record<string, Sample[]>

export type About = keyof typeof SAMPLES

/**
 * For the prefix "KC1001" the ids run from "KC1001-1" to "KC1001-5".
 */
export const questionsOf = (about: About, of: string): Asked[] =>
  (SAMPLES[about] as Sample[]).map((sample, index) => one(sample, index, of))
