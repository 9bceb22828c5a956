import { QUESTION, type Question } from '@/api/records/learning'
import { useDraft, type Draft } from '@/session'

export interface Answers {
  /** The ids of the chosen answers, by the id of the question. */
  answers: Record<string, string[]>
  /** The index of the current question. */
  at: number
}

/** The draft of an exam: its answers until they are submitted. */
export const examDraft = (examId: string): Draft<Answers> =>
  useDraft<Answers>('exam', examId, { answers: {}, at: 0 }, { stands: 'first', lasts: true })

export const QUESTION_TYPES: Record<Question['questionType'], string> = {
  [QUESTION.one]: '单选题',
  [QUESTION.several]: '多选题',
  [QUESTION.rightOrWrong]: '判断题',
}
