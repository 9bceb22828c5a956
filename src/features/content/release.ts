import { CONTENT } from '@/api/records/content'
import { isFilm, isImage } from '@/api/attachments'
import { insertCommunityQuestion, insertCommunityWiki, questionsReply, uploadPacZip } from '@/api/content'
import type { CallOptions, Reply } from '@/api/endpoint'
import { uploadPicture, uploadUrl } from '@/api/files'
import { filesTo, picturesTo, type OwnFile, type Send } from '@/features/media'
import { textOfFiles } from './files'

export type ReleaseKind = 'publish' | 'ask' | 'answer'

/** The draft of a new post. */
export interface Release {
  title: string
  text: string
  categoryId: string
  circleNo: string
  files: OwnFile[]
}
export const blank = (): Release => ({ title: '', text: '', categoryId: '', circleNo: '', files: [] })

export const MAX_FILES = 9
const PICTURES = ['jpg', 'jpeg', 'png']
const FILMS = ['mp4', 'mov', 'webm']
const DOCUMENTS = 'pdf doc docx xls xlsx csv ppt pptx txt zip rar 7z dwg dxf vsd vsdx'.split(' ')
/** The allowed file types: questions and answers take only pictures, posts take any. */
export const endingsOf = (kind: ReleaseKind): string[] =>
  kind === 'publish' ? [...PICTURES, ...FILMS, ...DOCUMENTS] : PICTURES

const asPicture = picturesTo(uploadPicture)
const asFile = filesTo(uploadUrl)
/** Uploads a file. Pictures are compressed, videos and documents aren't. */
export const send: Send = (path, options) => (isImage(path) ? asPicture : asFile)(path, options)

const nameOf = ({ name, path = '' }: OwnFile) => name || path
/**
 * The kind of a post follows from its files: "5" (data package) with any document, else "2" (video) with any video,
 * else "0".
 */
export function kindOf(files: OwnFile[]): '0' | '2' | '5' {
  if (files.some((file) => !isImage(nameOf(file)) && !isFilm(nameOf(file)))) return '5'
  return files.some((file) => isFilm(nameOf(file))) ? '2' : '0'
}

/** A post can show only one video. */
export const hasTooManyFilms = (files: OwnFile[]): boolean =>
  kindOf(files) === '2' && files.filter((file) => isFilm(nameOf(file))).length > 1

/** Whether the text is required. Posts with a video or document, and questions, don't need one. */
export const needsText = ({ files }: Release, kind: ReleaseKind): boolean =>
  kind === 'answer' || (kind === 'publish' && kindOf(files) === '0')

/** The names of the missing fields. */
export function missingIn(form: Release, kind: ReleaseKind): string[] {
  const { title, text, categoryId, circleNo } = form
  if (kind === 'answer') return text.trim() ? [] : ['回答']
  return [
    ...(title.trim() ? [] : [kind === 'ask' ? '问题' : '标题']),
    ...(needsText(form, kind) && !text.trim() ? ['正文'] : []),
    ...(circleNo ? [] : ['圈子']),
    ...(categoryId ? [] : ['分类']),
  ]
}

/** Submits it to the endpoint for its kind. */
export function handIn(
  { title, text, categoryId: firstCategoryId, circleNo, files }: Release,
  kind: ReleaseKind,
  informationNo: string,
  options: CallOptions,
): Promise<Reply> {
  const place = { firstCategoryId, circleNo }
  if (kind === 'answer')
    return questionsReply({ informationNo, replyContent: text, problemCode: textOfFiles(files) }, options)
  const written = { acticleTitle: title, informationText: text, ...place }
  if (kind === 'ask') return insertCommunityQuestion({ ...written, problemCode: textOfFiles(files) }, options)
  const informationType = kindOf(files)
  if (informationType === CONTENT.dataPackage)
    return uploadPacZip({ title, remark: text, attachList: textOfFiles(files), ...place }, options)
  const film = files.find((file) => isFilm(nameOf(file)))
  const problemCode = textOfFiles(files.filter((file) => isImage(nameOf(file))))
  return insertCommunityWiki(
    {
      ...written,
      informationType,
      problemCode,
      ...(film && {
        videoUrl: film.url,
        duration: film.duration,
        videoCover: JSON.stringify(film.cover ? [film.cover] : []),
      }),
    },
    options,
  )
}
