import type { FormFile } from '../../../src/api/records/form'
import { isRecord } from '../../convert'

/** The files in an answer. Entries that aren't files are left out, since the answer comes from a phone. */
export const filesOf = (answer: unknown): FormFile[] =>
  Array.isArray(answer)
    ? answer.filter((one) => isRecord(one) && !!one.attachCode && typeof one.attachCode === 'string')
    : []
