import { markRaw, reactive } from 'vue'
import { questionsOpen } from '@/lib/submit'
import { onBackKey } from '../pages/back'
import type { Modal, ModalAnswer } from '.'
import { consentButtons } from './consent'
import { holding } from './holds'
import { overApp } from './over'

interface Question {
  title?: string
  text?: string
  left?: string
  right: string
  /** The primary button; "right" by default. */
  main?: 'left' | 'right'
  /** Can be dismissed by a tap outside, which answers as the back key does. */
  closable?: boolean
  /** The action is destructive: it can't be undone. */
  danger?: boolean
}
interface Shown<Asked, Answer> {
  id: number
  open: boolean
  asked: Asked
  answer: (answer: Answer) => void
  leave?: Answer
  /** Called when the closing animation has ended. */
  gone: () => void
}

/** The button that was tapped; "away": the user dismissed the dialog. */
export type Tapped = 'left' | 'right' | 'away'
export const questions = reactive<Shown<Question, Tapped>[]>([])
export const sheets = reactive<Shown<{ title: string; items: string[] }, number>[]>([])

let count = 0
/**
 * Opens a dialog and waits for the answer. `leave` is what the back key answers; without it the back key does
 * nothing.
 */
function ask<Asked, Answer>(list: Shown<Asked, Answer>[], asked: Asked, leave?: Answer): Promise<Answer> {
  void fetchDialogs()
  return new Promise((resolve) => {
    const id = ++count
    const close = holding(() => {
      const own = list.find((one) => one.id === id)
      if (own) own.open = false
      questionsOpen.value--
      letBack()
    })
    const answer = (given: Answer) => {
      close()
      resolve(given)
    }
    const letBack = onBackKey(() => {
      if (leave !== undefined) answer(leave)
      return true
    })
    const gone = () =>
      void list.splice(
        list.findIndex((one) => one.id === id),
        1,
      )
    questionsOpen.value++
    list.push({ id, open: true, asked: markRaw(asked as object) as Asked, answer, leave, gone })
  })
}

export const question = (asked: Question, leave?: Tapped) => ask(questions, asked, leave)

export async function consent({ title, content, confirmText, closable }: Modal): Promise<ModalAnswer> {
  const buttons = consentButtons(confirmText)
  const tapped = await question({ title, text: content, closable, ...buttons }, 'away')
  const confirm = tapped === buttons.main
  return { confirm, cancel: !confirm, left: tapped === 'away' }
}

export const sheet = (title: string, items: string[]) => ask(sheets, { title, items }, -1)

export const fetchDialogs = overApp(() => import('./Dialogs.vue'))
