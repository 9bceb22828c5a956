import type { FormFile } from '../../../src/api/records/form'
import { isRecord } from '../../kinds'

/** The files in an answer, as some phone has sent it: what is none is left out. */
export const filesOf = (answer: unknown): FormFile[] =>
  Array.isArray(answer)
    ? answer.filter((one) => isRecord(one) && !!one.attachCode && typeof one.attachCode === 'string')
    : []
