import './films'
import './serve'
import './uploads'

export { madeFile } from './made'
export { addressOf, fileAt, keepers, storedFiles, storeFile, thumbnailOf, type StoredFile } from './store'
export { entryOf } from './uploads'
