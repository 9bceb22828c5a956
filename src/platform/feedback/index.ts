export { closeWaiting, withLoading, hideLoading, showLoading, showOnlyText, showWaiting } from './toast'

export interface ModalAnswer {
  confirm: boolean
  cancel: boolean
  /**
   * He dismissed it by the back key or a tap outside. This counts as cancel, but a cancel button with an action of
   * its own can tell the two apart.
   */
  left?: boolean
}

export interface Modal {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  /** Can be dismissed by a tap outside, like its cancel button. */
  closable?: boolean
  /** The action is destructive: it can't be undone. */
  danger?: boolean
}

/** Shows the app's own dialog, with the confirm button on the left. */
export async function showModal(
  asked: Modal & { success?: (answer: Partial<ModalAnswer>) => void; complete?: () => void },
): Promise<ModalAnswer> {
  const { question } = await import('./dialogs')
  const tapped = await question(
    {
      title: asked.title,
      text: asked.content,
      closable: asked.closable,
      danger: asked.danger,
      left: asked.confirmText ?? '确认',
      right: asked.cancelText ?? '取消',
      main: 'left',
    },
    'away',
  )
  const confirm = tapped === 'left'
  asked.success?.(confirm ? { confirm } : { cancel: true })
  asked.complete?.()
  return { confirm, cancel: !confirm, left: tapped === 'away' }
}

/**
 * Shows a confirmation dialog in the phone's style: cancel on the left, confirm on the right. Without a cancel button
 * it can only be confirmed.
 */
export async function confirmBox(asked: Modal & { showCancel?: boolean }): Promise<ModalAnswer> {
  const { question } = await import('./dialogs')
  const left = asked.cancelText ?? '取消'
  const right = asked.confirmText ?? '确定'
  const { title, content: text, closable, danger } = asked
  const shown = { title, text, closable, danger, right }
  const tapped = await (asked.showCancel === false
    ? question(shown, asked.closable ? 'right' : undefined)
    : question({ ...shown, left }, 'away'))
  const confirm = tapped === 'right'
  return { confirm, cancel: !confirm, left: tapped === 'away' }
}

/** Asks whether the user consents to something. */
export const askConsent = async (asked: Omit<Modal, 'cancelText' | 'danger'>): Promise<ModalAnswer> =>
  (await import('./dialogs')).consent(asked)

/** Shows an action sheet and answers the index of the chosen item; -1 when the user dismisses it. */
export async function actionSheet(items: string[], title = ''): Promise<number> {
  const { sheet } = await import('./dialogs')
  return sheet(title, items)
}

/**
 * An action sheet by names: `{ camera: '拍照', album: '从相册选择' }` answers "album", or undefined when the user dismisses
 * it.
 */
export async function chooseOne<K extends string>(names: Record<K, string>): Promise<K | undefined> {
  return (Object.keys(names) as K[])[await actionSheet(Object.values(names))]
}

/** Preloads the dialogs, since there may be no network when they are needed. */
export const loadDialogs = (): Promise<void> =>
  import('./dialogs').then(({ fetchDialogs }) => fetchDialogs()).catch(() => {})
