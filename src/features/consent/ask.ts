import { markRaw, reactive } from 'vue'
import { useLoad, type Load } from '@/lib/load'
import { holding } from '@/platform/feedback/holds'
import { overApp } from '@/platform/feedback/over'
import { onBackKey } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { ACCESS, addAccessRecord, type Access } from './access'
import { privacyText } from './privacy'

/** What a sheet or a dialog shows, over the whole app. */
interface Asked {
  title: string
  lines: string[]
  /** HTML; nobody agrees to it before it is there. */
  text?: Load<string>
  agree: string
  refuse: string
  /** A sheet from below; else a dialog in the middle. */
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
    // Only its buttons answer it.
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

/** What the user reads before a feature uses his phone's camera, place or album: `purpose` says for what. */
export function tipOf(access: Access, feature: string, purpose: string) {
  const { name } = ACCESS[access]
  return {
    tipTitle: `【${feature}】申请获取${name}权限`,
    tipRowColumn: [`【${feature}】需要您开启并授权澜图维途使用以下系统权限`, `-${name}权限：${purpose}`],
  }
}

/**
 * Asks once for each feature whether it may use something of the phone: `purpose` says for what. A refusal is
 * recorded, and asked again the next time. `value` is what stands for a yes where others read the answer, too; such a
 * one keeps a refusal as well, and the server has no record of it. `caller`: who asks, in that record.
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
    refuse: '不同意',
    sheet: true,
  })
  if (agreed || value === true) storage.set(key, agreed && value)
  else addAccessRecord(access, false, caller)
  return agreed
}

export interface TipObj {
  tipTitle: string
  tipRowColumn: string[]
  /** The button that agrees; "下一步" without it. */
  agreeTitle?: string
  /** Who asks, in the server's record. */
  authDescrible?: string
  /** What is used, where it is one of these. */
  type?: Access | ''
  /** The key that keeps the answer. Who shares one shares the answer. */
  authModule: string
}

/**
 * The same question of newer features, which record each answer and keep it as "1" or "0":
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
    refuse: '不同意',
    sheet: true,
  })
  storage.set(authModule, agreed ? '1' : '0')
  addAccessRecord(type, agreed, authDescrible)
  return agreed
}

/** Shows the summary of a privacy text, by its content type, until the user has agreed to it once. */
export async function askPrivacy(
  contentType: number,
  { key, value, title }: { key: string; value: string | boolean; title: string },
): Promise<boolean> {
  if (storage.get(key) === value) return true
  const begin = (last: string) => ((text.data ??= last), false)
  const text: Load<string> = useLoad(() => privacyText(contentType, begin), { now: false })
  void text.load()
  const agreed = await ask({ title, lines: [], text, agree: '同意并使用', refuse: '不同意', sheet: false })
  if (agreed) storage.set(key, value)
  return agreed
}
