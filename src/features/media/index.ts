import { lend } from '@/lib/part'

export type { CheckState, PhotoCheck } from './check'
export { chooseImages, takeEngineeringPhoto } from './choose'
export { fileDownload, type Downloaded } from './download'
export type { PreviewedFile, ViewedFile } from './declarations'
export { filePreview } from './preview'

/** Pictures and videos in a row, with a place to add more. */
export const ImageChoose = lend(() => import('./parts/ImageChoose.vue'))
