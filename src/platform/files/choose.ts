import { showOnlyText } from '../feedback'
import { files, isHeld, noRoom } from './index'

/** Lets the user choose files by their endings ("pdf"). Answers their local paths; none when he leaves without one. */
export async function chooseFiles({ endings, count = 1 }: { endings: string[]; count?: number }) {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = endings.map((ending) => `.${ending}`).join()
  input.multiple = count > 1
  const chosen = await new Promise<File[]>((resolve) => {
    input.oncancel = () => resolve([])
    input.onchange = () => resolve([...(input.files ?? [])])
    input.click()
  })
  const paths = await Promise.all(
    chosen.slice(0, count).map((file) => files.keep(file, file.name, 'documents')),
  )
  if (paths.some(isHeld)) showOnlyText(noRoom, 4)
  return paths
}
