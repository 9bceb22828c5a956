import { closeToast, showDialog, showLoadingToast, showToast } from 'vant'
import 'vant/es/toast/style'
import 'vant/es/dialog/style'

/** A short message. It takes the place of whatever message or loading stands there. */
export function showOnlyText(text: string, seconds = 2): void {
  showToast({ message: text, duration: seconds * 1000 })
}

export function showLoading(text = '加载中', { mask = true } = {}): void {
  showLoadingToast({ message: text, duration: 0, forbidClick: mask })
}

export function hideLoading(): void {
  closeToast()
}

export const showWaiting = (text = ''): void => showLoading(text)
export const closeWaiting = (): void => hideLoading()

export interface ModalAnswer {
  confirm: boolean
  cancel: boolean
}

export interface Modal {
  title?: string
  content?: string
  confirmText?: string
  confirmColor?: string
  cancelText?: string
  cancelColor?: string
}

async function modal(options: Parameters<typeof showDialog>[0], leftConfirms: boolean): Promise<ModalAnswer> {
  const right = await showDialog(options).then(
    () => true,
    () => false,
  )
  return { confirm: right !== leftConfirms, cancel: right === leftConfirms }
}

/** The app's own question: the confirm button stands on the left. */
export async function showModal(
  asked: Modal & { success?: (answer: Partial<ModalAnswer>) => void; complete?: () => void },
): Promise<ModalAnswer> {
  const answer = await modal(
    {
      title: asked.title,
      message: asked.content,
      showCancelButton: true,
      cancelButtonText: asked.confirmText ?? '确认',
      cancelButtonColor: asked.confirmColor ?? '#3CC51F',
      confirmButtonText: asked.cancelText ?? '取消',
      confirmButtonColor: asked.cancelColor ?? '#000000',
    },
    true,
  )
  asked.success?.(answer.confirm ? { confirm: true } : { cancel: true })
  asked.complete?.()
  return answer
}

/** The phone's own question: cancel on the left, confirm on the right. */
export function confirmBox(asked: Modal & { showCancel?: boolean }): Promise<ModalAnswer> {
  return modal(
    {
      title: asked.title,
      message: asked.content,
      showCancelButton: asked.showCancel ?? true,
      cancelButtonText: asked.cancelText ?? '取消',
      cancelButtonColor: asked.cancelColor,
      confirmButtonText: asked.confirmText ?? '确定',
      confirmButtonColor: asked.confirmColor,
    },
    false,
  )
}

/** Lets the user pick one of several; -1 when he leaves it. */
export async function actionSheet(items: string[], title = ''): Promise<number> {
  const { askSheet } = await import('./sheet')
  return askSheet(items, title)
}
