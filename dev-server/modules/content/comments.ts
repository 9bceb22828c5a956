import type { ContentFile } from '../../../src/api/records/content'
import { now } from '../../clock'
import { refuse } from '../../on'
import { collection, newId } from '../../store'
import type { User } from '../../who'
import { downloadAddress, storedFiles } from '../files'

/** A comment, an answer to a question, or an answer to one of these. */
export interface StoredComment {
  id: string
  /** The number of the post. */
  about: string
  userId: string
  text: string
  pictures: ContentFile[]
  /** The id of the comment that this one answers. */
  to?: string
  /** Answers to questions are reviewed first. */
  state: 'review' | 'published' | 'failed'
  refusal?: string
  time: number
}
export const comments = collection<StoredComment>('comments')

export const commentsBelow = (about: string): StoredComment[] =>
  comments.filter((one) => one.about === about && one.state === 'published').sort((a, b) => a.time - b.time)

/** The direct answers to a question, the oldest first. */
export const answersOf = (question: string): StoredComment[] =>
  commentsBelow(question).filter(({ to }) => !to)

export const addStoredComment = (
  user: User,
  about: string,
  text: string,
  more: Partial<StoredComment> = {},
): StoredComment =>
  comments.add({
    id: newId(),
    about,
    userId: user.id,
    text,
    pictures: [],
    state: 'published',
    time: now(),
    ...more,
  })

/** Deletes a comment with all answers to it. */
export function removeComment(id: string): void {
  for (const one of comments.filter(({ to }) => to === id)) removeComment(one.id)
  comments.remove(id)
}

/** The files that a user has added to his text. They must be his own uploads. */
export function filesIn(text: string | undefined, user: User): ContentFile[] {
  const given = JSON.parse(text || '[]') as ContentFile[]
  if (!Array.isArray(given)) refuse('附件信息有误，请重新上传')
  return given.map(({ attachCode }) => {
    const file = storedFiles.get(attachCode)
    return file?.owner === user.id ? contentFile(file) : refuse('附件已失效，请重新上传')
  })
}

export const contentFile = ({ attachCode, name }: { attachCode: string; name: string }): ContentFile => ({
  attachCode,
  downloadUrl: downloadAddress(attachCode),
  attachName: name,
})
