import { QUESTION, type Question } from '@/api/records/learning'
import { useDraft, type Draft } from '@/session'

export interface Answers {
  /** By the question's id: the ids of what was chosen. */
  answers: Record<string, string[]>
  /** The question on view, from 0. */
  at: number
}

/** What was answered in an exam that isn't handed in yet. */
export const examDraft = (examId: string): Draft<Answers> =>
  useDraft<Answers>('exam', examId, { answers: {}, at: 0 }, { stands: 'first' })

export const QUESTION_TYPES: Record<Question['questionType'], string> = {
  [QUESTION.one]: '单选题',
  [QUESTION.several]: '多选题',
  [QUESTION.rightOrWrong]: '判断题',
}
