import { markRaw, reactive } from 'vue'
import { useLoad, type Load } from '@/lib/load'
import { holding } from '@/platform/feedback/holds'
import { overApp } from '@/platform/feedback/over'
import { onBackKey } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { ACCESS, addAccessRecord, type Access } from './access'
import { privacyText } from './privacy'

/** The content of a question, which is shown above all pages. */
interface Asked {
  title: string
  lines: string[]
  /** The text in HTML. The user can agree only after it has loaded. */
  text?: Load<string>
  agree: string
  /** Whether it opens as a sheet at the bottom, or as a dialog in the centre. */
  sheet: boolean
}
interface Shown {
  id: number
  open: boolean
  asked: Asked
  answer: (agreed: boolean) => void
  gone: () => void
}
export const shown = reactive<Shown[]>([])

let count = 0
export const fetchQuestions = overApp(() => import('./parts/Questions.vue'))
function ask(asked: Asked): Promise<boolean> {
  void fetchQuestions()
  return new Promise((resolve) => {
    const id = ++count
    const mine = () => shown.find((one) => one.id === id)
    // The back key doesn't close it: the user has to choose one of the buttons.
    const letBack = onBackKey(() => true)
    const close = holding(() => {
      mine()!.open = false
      letBack()
    })
    const answer = (agreed: boolean) => {
      if (agreed && asked.text && !asked.text.data) return
      close()
      resolve(agreed)
    }
    const gone = () => void shown.splice(shown.indexOf(mine()!), 1)
    shown.push({ id, open: true, asked, answer: markRaw(answer), gone: markRaw(gone) })
  })
}

const WHERE_TO_CHANGE = '您可以在【个人中心】-【系统设置】-【系统管理权限】中随时关闭该权限。'

/** The texts of a question for a permission. `purpose` says what the feature needs it for. */
export function tipOf(access: Access, feature: string, purpose: string) {
  const { name } = ACCESS[access]
  return {
    tipTitle: `【${feature}】申请获取${name}权限`,
    tipRowColumn: [`【${feature}】需要您开启并授权澜图维途使用以下系统权限`, `-${name}权限：${purpose}`],
  }
}

/**
 * Asks the user once for each feature whether it may use a permission; `purpose` says what for. A refusal is recorded
 * on the server, and the user is asked again the next time. `value` is stored for "yes". With `value: true` a refusal
 * is stored as false instead, and not recorded, since other code reads this setting. `caller` is the feature's name in
 * the record.
 */
export async function askAccess(
  access: Access,
  {
    key,
    feature,
    purpose,
    value = 'agree',
    caller = feature,
  }: { key: string; feature: string; purpose: string; value?: string | true; caller?: string },
): Promise<boolean> {
  if (storage.get(key) === value) return true
  const { tipTitle, tipRowColumn } = tipOf(access, feature, purpose)
  const agreed = await ask({
    title: tipTitle,
    lines: [...tipRowColumn, WHERE_TO_CHANGE],
    agree: '同意',
    sheet: true,
  })
  if (agreed || value === true) storage.set(key, agreed && value)
  else addAccessRecord(access, false, caller)
  return agreed
}

export interface TipObj {
  tipTitle: string
  tipRowColumn: string[]
  /** The text of the button that agrees; by default "下一步". */
  agreeTitle?: string
  /** The name of the feature in the server's record. */
  authDescrible?: string
  /** The permission, if it is one of these. */
  type?: Access | ''
  /** The storage key of the answer. Features with the same key share the answer. */
  authModule: string
}

/**
 * The same question for newer features. It records each answer on the server, and stores it as "1" or "0":
 *
 *     const authModule = 'ECOLOGICAL_COMMUNITY_1'
 *     if (await complianceTip({ ...tipOf('camera', '生态社区', '用于拍摄照片'), type: 'camera', authModule })) …
 */
export async function complianceTip(tipObj: TipObj): Promise<boolean> {
  const { tipTitle, tipRowColumn, agreeTitle = '下一步', authDescrible = '', type, authModule } = tipObj
  if (storage.get(authModule) === '1') return true
  const agreed = await ask({
    title: tipTitle,
    lines: [...tipRowColumn, WHERE_TO_CHANGE],
    agree: agreeTitle,
    sheet: true,
  })
  storage.set(authModule, agreed ? '1' : '0')
  addAccessRecord(type, agreed, authDescrible)
  return agreed
}

/** Shows the summary of a privacy policy until the user has agreed to it. `contentType` selects the text. */
export async function askPrivacy(
  contentType: number,
  { key, value, title }: { key: string; value: string | boolean; title: string },
): Promise<boolean> {
  if (storage.get(key) === value) return true
  const begin = (last: string) => ((text.data ??= last), false)
  const text: Load<string> = useLoad(() => privacyText(contentType, begin), { now: false })
  void text.load()
  const agreed = await ask({ title, lines: [], text, agree: '同意并使用', sheet: false })
  if (agreed) storage.set(key, value)
  return agreed
}
