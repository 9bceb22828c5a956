/*
 * Holds the template from which an order gets its classic steps: reading, work, self-check and
 * improvements, in the order in which they are shown and filled in. Small helpers turn lines of
 * text, picture names and kinds of fields into the shapes the model stores. The model finds
 * answers by position, so the order of options, fields and rows here has a meaning beyond display.
 */
import { ENTRY, STEP, type StepEntry } from '../../../../src/api/records/classicSop'
import { thumbnailOf } from '../../files'
import type { PictureName } from '../drawings'
import { example } from '../samples'
import type { StepPlan } from './model'

/**
 * The lines go into the HTML as they are, without escaping. That lets a line carry its own
 * emphasis, as one in the first reading text does, but a literal "<" would have to be written as
 * an entity.
 */
const list = (lines: string[]) => `<ol>${lines.map((line) => `<li>${line}</li>`).join('')}</ol>`

/**
 * The id is what an answer remembers as read, so it has to be unique within its step.
 */
const readItem = (readTypeId: string, operationName: string, lines: string[], pictures: PictureName[]) => ({
  readTypeId,
  operationName,
  operationExplain: list(lines),
  fileList: pictures.map((name) => ({ fileId: example(name) })),
})

/** The maker's text editor stores ";" instead of "&" in its HTML. */
const guided = (lines: string[], picture?: PictureName) => ({
  guideDescription:
    list(lines) + (picture ? `<p><img src="${thumbnailOf(example(picture))}?w=640;h=480"></p>` : ''),
})

/**
 * The fields come out in the order of the arguments. The two options of the work step use
 * different orders, so code that fills them in must go by `operateType` and not by the index.
 */
const entries = (...kinds: (keyof typeof ENTRY)[]): StepEntry[] =>
  kinds.map((kind) => ({ operateType: ENTRY[kind], selected: true }) as StepEntry)

/** The steps for replacing a recorder, from reading the instructions to the improvements. */
export const recorderPlan = (): StepPlan[] => [
  {
    type: STEP.read,
    name: '作业须知',
    explain: '',
    readType: [
      readItem(
        'r1',
        '断电与验电',
        ['通知用户录像将中断约 30 分钟。', '关闭机柜空开并挂牌，<strong>验电后再拆线</strong>。'],
        ['cabinet'],
      ),
      readItem(
        'r2',
        '旧录像机的数据',
        ['硬盘不得离开现场。', '拆机前由用户确认录像已备份，或同意清空。'],
        [],
      ),
      readItem('r3', '登高与防护', ['两人在场，一人扶梯。', '安全帽扣紧下颏带。'], ['team', 'ladder']),
    ],
  },
  {
    type: STEP.implement,
    name: '更换录像机',
    explain: '',
    implementType: [
      {
        implementOption: '旧设备现状',
        ...guided(['拍摄旧录像机正面和背面接线。', '写下型号、硬盘数量和已知故障。'], 'switch'),
        implementTypeDetailDTOList: entries('text', 'photos'),
      },
      {
        implementOption: '新设备安装与接线（含网络、电源、报警输入输出及机柜理线）',
        ...guided(['设备水平固定，四周留出散热空间。', '两端贴标签，编号与点位表一致。'], 'cable'),
        implementTypeDetailDTOList: entries('photos', 'text'),
      },
    ],
  },
  {
    type: STEP.check,
    name: '现场自检',
    explain: list(['逐项核对，通过的打勾。', '未通过的写进最后一步，约定整改时间。']),
    checkType: {
      explain: '现场自检',
      description: list(['逐项核对，通过的打勾。', '未通过的写进最后一步，约定整改时间。']),
      checkTypeDetailDTOList: [
        '全部通道有画面，名称和时间正确',
        '回放最近一小时录像，无丢帧',
        '手机客户端能远程预览',
        '机柜断电重启后设备自动恢复',
      ].map((optionExplain) => ({ optionExplain, optionNameList: ['通过', '未通过'] })),
    },
  },
  {
    type: STEP.improve,
    name: '遗留与改进',
    explain: '',
    improveType: [
      {
        improveOption: '遗留问题与处理结果',
        ...guided(['拍摄处理后的画面。', '没有遗留问题时写“无”。']),
        fileId: [example('preview')],
        improveTypeDetailDTOList: entries('text', 'photos'),
      },
    ],
  },
]
