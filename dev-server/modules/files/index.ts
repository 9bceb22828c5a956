import './films'
import './serve'
import './uploads'

export { madeFile, madeOnce, ready, storedOnce } from './made'
export {
  downloadAddress,
  fileAt,
  keepers,
  lasting,
  mayOpen,
  readFile,
  storedFiles,
  storeFile,
  thumbnailOf,
  type StoredFile,
} from './store'
export { entryOf } from './uploads'
