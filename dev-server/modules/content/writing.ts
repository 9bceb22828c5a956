/*
 * Takes in new articles, films, questions and data packages, and answers the id of the new post.
 * The handlers share `placed` and `titled` for checking category, circle and title, and resolve
 * uploaded files for the submitting user. The checks run before `addPost` is called or while its
 * argument is being built, so a refusal leaves no post behind.
 */
import { insertCommunityQuestion, insertCommunityWiki, uploadPacZip } from '../../../src/api/content'
import { CONTENT, type ContentFile } from '../../../src/api/records/content'
import { on, refuse } from '../../on'
import type { User } from '../../who'
import { isMember } from '../community'
import { fileAt, madeFile, storedFiles } from '../files'
import { CATEGORIES } from './categories'
import { filesIn } from './comments'
import { addPost, htmlOf } from './posts'

/** Submitting posts. The maker reviews them before others can see them. */

function placed(user: User, given: { firstCategoryId: string; circleNo: string }) {
  const { firstCategoryId: categoryId, circleNo } = given
  if (!CATEGORIES.some((one) => one.categoryId === categoryId)) refuse('请选择分类')
  if (!isMember(circleNo, user.id)) refuse('请先加入该圈子')
  return { categoryId, circleNo }
}

const titled = (title: string) => {
  // The limit counts the trimmed title: exactly 50 characters pass, and a title of blanks alone
  // becomes '' and falls through to the last refusal.
  const words = title.trim()
  return words.length > 50 ? refuse('标题最多50个字') : words || refuse('请输入标题')
}

on(
  insertCommunityWiki,
  ({ data, user }) => {
    const isFilm = data.informationType === CONTENT.film
    const film = isFilm ? fileAt(data.videoUrl ?? '') : undefined
    // An unknown address leaves `film` undefined, so it is refused in the same way as a film that
    // somebody else has uploaded.
    if (isFilm && film?.owner !== user.id) refuse('视频已失效，请重新上传')
    const text = data.informationText.trim()
    // Only a film may come without text.
    if (!text && !isFilm) refuse('请输入正文')
    const [cover] = isFilm ? filesIn(data.videoCover, user) : []
    return addPost(user, {
      kind: isFilm ? CONTENT.film : CONTENT.article,
      title: titled(data.acticleTitle),
      text: isFilm ? text : htmlOf(text),
      pictures: filesIn(data.problemCode, user),
      ...placed(user, data),
      ...(film && { film: data.videoUrl, duration: data.duration ?? 0, ...(cover && { cover }) }),
    }).id
  },
  {
    stores: { problemCode: 'jsonList', 'videoCover?': 'jsonList' },
  },
)

on(
  insertCommunityQuestion,
  ({ data, user }) =>
    addPost(user, {
      kind: CONTENT.question,
      title: titled(data.acticleTitle),
      text: data.informationText.trim(),
      pictures: filesIn(data.problemCode, user),
      ...placed(user, data),
    }).id,
  { stores: { problemCode: 'jsonList' } },
)

/** Packs several files into one archive. */
function packed(title: string, files: ContentFile[], user: User): string {
  const codes = files.map(({ attachCode }) => attachCode)
  // A single file keeps its own code and isn't packed. `codes[0]!` relies on the caller having
  // refused an empty list.
  return codes.length > 1
    ? madeFile(`${title}.zip`, { zip: codes }, { owner: user.id }).attachCode
    : codes[0]!
}

on(
  uploadPacZip,
  ({ data, user }) => {
    const files = filesIn(data.attachList, user)
    if (!files.length) refuse('请上传资料文件')
    // Uploads are protected by default, but everybody may see the files of a post.
    for (const { attachCode } of files) storedFiles.get(attachCode)!.guarded = false
    // Checked before the post is built, since the archive is named after the title as well.
    const title = titled(data.title)
    return addPost(user, {
      kind: CONTENT.dataPackage,
      title,
      text: htmlOf(data.remark),
      file: packed(title, files, user),
      ...placed(user, data),
    }).id
  },
  { stores: { attachList: 'jsonList' } },
)
