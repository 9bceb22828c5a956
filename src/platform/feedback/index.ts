export { closeWaiting, during, hideLoading, showLoading, showOnlyText, showWaiting } from './toast'

export interface ModalAnswer {
  confirm: boolean
  cancel: boolean
  /** He left it by the back key or a tap beside it, which counts as cancel: for a button that does more than that. */
  left?: boolean
}

export interface Modal {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  /** A tap beside it closes it, as its cancel button does. */
  closable?: boolean
  /** What he confirms can't be undone. */
  danger?: boolean
}

/** The app's own question: the confirm button stands on the left. */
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

/** The phone's own question: cancel on the left, confirm on the right. Without a cancel button it must be confirmed. */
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

/** Lets the user pick one of several; -1 when he leaves it. */
export async function actionSheet(items: string[], title = ''): Promise<number> {
  const { sheet } = await import('./dialogs')
  return sheet(title, items)
}

/** The same by names: `{ camera: '拍照', album: '从相册选择' }` answers "album", and nothing when he leaves it. */
export async function chooseOne<K extends string>(names: Record<K, string>): Promise<K | undefined> {
  return (Object.keys(names) as K[])[await actionSheet(Object.values(names))]
}

/** Fetches the dialogs beforehand: where they are needed, there may be no network. */
export const loadDialogs = (): Promise<void> =>
  import('./dialogs').then(({ fetchDialogs }) => fetchDialogs()).catch(() => {})
