import { files } from '@/platform/files'
import { compressImg } from '@/platform/pictures'
import { openStorage, saved, storage } from '@/platform/storage'

// What the app stands on, without the app.
await openStorage()
Object.assign(window, { parts: { files, compressImg, saved, storage } })
