import { hideLoading, showLoading, showOnlyText } from '@/platform/feedback'
import { choosePictures } from '@/platform/pictures'
import { CallFailure } from './failure'
import type { Form, StoredFile, Upload, UploadOptions } from './upload'
import { imgUpload } from './files'

export type PictureSource = 'camera' | 'album'

/** Lets the user take or choose a picture and uploads it. Fails when he leaves without one. */
export async function pickAndUpload<More>(
  upload: Upload<More>,
  form?: Form,
  source?: PictureSource,
  options?: UploadOptions,
): Promise<StoredFile & More> {
  const [path] = await choosePictures({ source })
  if (!path) throw new CallFailure('已取消选择')
  showLoading('上传中...')
  const file = await upload(path, form, options).catch((failure) => {
    if (options?.quiet) hideLoading()
    throw failure
  })
  showOnlyText('上传成功')
  return file
}

/** The same for the pages of a logged-in user; the form's `type` says what the picture shows. */
export const uploadImg = (form: { type: string }, source?: PictureSource): Promise<StoredFile> =>
  pickAndUpload(imgUpload, form, source)
