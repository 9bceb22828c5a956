import { lazyComponent } from '@/lib/lazyComponent'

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
  sendNow,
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
/** A row of pictures and videos with a button to add more. */
export const ImageChoose = lazyComponent(() => import('./parts/ImageChoose.vue'))
/** A form field for pictures. */
export const PictureField = lazyComponent(() => import('./field/PictureField.vue'))
/** A form field for documents, pictures and videos. */
export const FileField = lazyComponent(() => import('./field/FileField.vue'))
/** The upload state over a picture, for forms that show their pictures themselves. */
export const SendingMark = lazyComponent(() => import('./field/SendingMark.vue'))
/** Shows a document of any kind inside a page. */
export const DocumentView = lazyComponent(() => import('./document/DocumentView.vue'))
/** Plays a video from a server or from this phone. */
export const FilmView = lazyComponent(() => import('./films/FilmView.vue'))
