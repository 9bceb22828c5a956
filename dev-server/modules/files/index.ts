import './serve'
import './uploads'

export { addressOf, storedFiles, storeFile, thumbnailOf, type StoredFile } from './store'
export { entryOf } from './uploads'
