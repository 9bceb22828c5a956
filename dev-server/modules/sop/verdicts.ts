import { verdict } from '../../verdicts'
import type { Verdict } from './model'

/** The possible results of the photo check. */
export const VERDICTS = {
  pass: { result: 1, questionType: '', questionDes: '', handleInformation: '' },
  retake: {
    result: 2,
    questionType: '画面不清晰',
    questionDes: '照片模糊，看不清设备铭牌和接线',
    handleInformation: '请擦拭镜头，靠近设备正面重新拍摄',
  },
  risk: {
    result: 3,
    questionType: '施工不规范',
    questionDes: '线缆未穿管，裸露在桥架外',
    handleInformation: '请整理线缆并加装套管，等待项目经理复核',
  },
} satisfies Record<string, Verdict>

/** The result of the next check: passed, unless the page `/dev` has set another one. */
export const judge = (): Verdict =>
  VERDICTS[verdict('photo', 'pass') as keyof typeof VERDICTS] ?? VERDICTS.pass
