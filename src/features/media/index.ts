export { chooseImages } from './choose'
export { fileDownload, type Downloaded } from './download'
export { filePreview, type PreviewedFile, type ViewedFile } from './preview'
