import { FORM, type Checkup, type FormFile, type FormItem } from '@/api/records/form'
import { fileUpload } from '@/api/files'
import { filesTo, sendFiles, type OwnFile } from '@/features/media'
import { showOnlyText } from '@/platform/feedback'

/** Documents are uploaded unchanged. */
export const documents = filesTo(fileUpload)

/** All files of an answer. */
export function filesOf({ type, feedback }: FormItem): OwnFile[] {
  if (type === FORM.checkup) return (feedback as Checkup).fileList ?? []
  return type === FORM.pictures || type === FORM.files ? (feedback as FormFile[]) : []
}

/** Uploads all files that are only on this phone. Answers the first question for which that has failed. */
export async function sendAnswers(items: FormItem[]): Promise<FormItem | undefined> {
  let left: FormItem | undefined
  for (const item of items) {
    const arrived = await sendFiles(filesOf(item), item.type === FORM.files ? documents : undefined)
    if (!arrived) left ??= item
  }
  return left
}

const MOST = 9
/**
 * After a merge, a question may have more files than allowed. If so, the user is told, and this answers the question.
 */
export function overfullOf(items: FormItem[]): FormItem | undefined {
  const full = items.find((item) => filesOf(item).length > MOST)
  if (full) showOnlyText(`“${full.title}”最多${MOST}个文件，现在有${filesOf(full).length}个，请删除多余的`, 4)
  return full
}
