import { withLoading, showOnlyText } from '../feedback'
import { files, isHeld, noRoom } from './index'
import { pick } from './pick'

/**
 * Opens the file picker for files with these endings ("pdf"). Answers their local paths; an empty list when the user
 * cancels.
 */
export async function chooseFiles({ endings, count = 1 }: { endings: string[]; count?: number }) {
  const chosen = await pick({ accept: endings.map((ending) => `.${ending}`).join(), multiple: count > 1 })
  if (!chosen.length) return []
  // Copying large files takes a while, and a form that was sent meanwhile would go without them.
  const paths = await withLoading('处理中', () =>
    Promise.all(chosen.slice(0, count).map((file) => files.keep(file, file.name, 'documents'))),
  )
  if (paths.some(isHeld)) showOnlyText(noRoom, 4)
  return paths
}
