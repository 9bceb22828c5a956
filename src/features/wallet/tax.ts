import { reactive } from 'vue'
import { checkInfo, updateIsSoleProprietorship } from '@/api/money'
import { holding } from '@/platform/feedback/holds'
import { overApp } from '@/platform/feedback/over'
import { session } from '@/session'

/** The question about the user's own business. It lies over the whole app until he has answered. */
export const question = reactive({ open: false, answer: undefined as boolean | undefined, busy: false })

const start = overApp(() => import('./parts/TaxQuestion.vue'))
let close = () => {}

/** Asks the user whether he is also the legal representative of a sole proprietorship, if the server wants to know. */
export async function getLegalEntityInfo(): Promise<void> {
  const { userAccount } = session.user
  if (!userAccount || question.open) return
  const { ok, data } = await checkInfo({ userAccount }, { quiet: true })
  if (!ok || !data?.showSoleProprietorshipModal || question.open) return
  await start()
  Object.assign(question, { open: true, answer: undefined })
  close = holding(() => (question.open = false))
}

/** Saves the answer. The question stays open until that has succeeded. */
export async function confirm(): Promise<void> {
  if (question.answer === undefined || question.busy) return
  question.busy = true
  try {
    const { userAccount } = session.user
    const { ok } = await updateIsSoleProprietorship({ userAccount, isSoleProprietorship: question.answer })
    if (ok) close()
  } finally {
    question.busy = false
  }
}
