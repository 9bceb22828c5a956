import { FORM, type Checkup, type FormFile, type FormItem } from '@/api/records/form'
import { fileUpload } from '@/api/files'
import { filesTo, sendFiles, type OwnFile } from '@/features/media'

/** Documents go as they are. */
export const documents = filesTo(fileUpload)

/** All files that an answer holds. */
export function filesOf({ type, feedback }: FormItem): OwnFile[] {
  if (type === FORM.checkup) return (feedback as Checkup).fileList ?? []
  return type === FORM.pictures || type === FORM.files ? (feedback as FormFile[]) : []
}

/** Sends all that the answers still have on this phone only; answers the first item that is left with some. */
export async function sendAnswers(items: FormItem[]): Promise<FormItem | undefined> {
  let left: FormItem | undefined
  for (const item of items) {
    const arrived = await sendFiles(filesOf(item), item.type === FORM.files ? documents : undefined)
    if (!arrived) left ??= item
  }
  return left
}
