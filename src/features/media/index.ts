import { lend } from '@/lib/part'

export type { CheckState, PhotoCheck } from './check'
export {
  askEngineeringCamera,
  openEngineeringCamera,
  takeEngineeringPhoto,
  takeFrom,
  openMarkCamera,
  type Source,
} from './choose'
export { fileDownload } from './download'
export {
  fileAddress,
  dropFile,
  filesTo,
  keepSending,
  ownFile,
  picturesTo,
  sendFiles,
  sendingOf,
  textOf,
  type OwnFile,
  type Send,
} from './field/own'
export { lastTemplate, prepareCamera, templatesOf } from './lastTemplate'
export { recordFilm } from './films/record'
export { takeFilm } from './films/take'
export { filePreview, openDocument } from './preview'
export { sharePop } from './share'
/** Pictures and videos in a row, with a place to add more. */
export const ImageChoose = lend(() => import('./parts/ImageChoose.vue'))
/** Pictures of a form, to take, choose, send and view. */
export const PictureField = lend(() => import('./field/PictureField.vue'))
/** Documents, pictures and films of a form. */
export const FileField = lend(() => import('./field/FileField.vue'))
/** Over a picture of a form's own: how its upload goes, and another try. */
export const SendingMark = lend(() => import('./field/SendingMark.vue'))
/** A document of any kind, in a place of the page's own. */
export const DocumentView = lend(() => import('./document/DocumentView.vue'))
/** Plays a film in the whole of its place, also one that lies on this phone. */
export const FilmView = lend(() => import('./films/FilmView.vue'))
