import { lend } from '@/lib/part'

export type { CheckState, PhotoCheck } from './check'
export { chooseImages, takeEngineeringPhoto } from './choose'
export { fileDownload, type Downloaded } from './download'
export type { PreviewedFile, ViewedFile, WebMessage } from './declarations'
export { filePreview, openDocument } from './preview'
export { sharePop, type ShareButton, type ShareRecord } from './share'

/** Pictures and videos in a row, with a place to add more. */
export const ImageChoose = lend(() => import('./parts/ImageChoose.vue'))

/** A web page of the maker's or a partner's, with its line to the app. */
export const WebPage = lend(() => import('./web/WebPage.vue'))

/** A document of any kind, in a place of the page's own. */
export const DocumentView = lend(() => import('./document/DocumentView.vue'))
