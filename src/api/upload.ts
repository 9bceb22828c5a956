import type { Family } from './endpoint'

/**
 * One function per upload address, in the manner of `endpoint`: it carries the address and its options, for the app
 * and the development server. Nothing here touches a browser.
 */
export interface StoredFile {
  code: string
  name: string
  /** An address that shows it to the user who uploaded it. */
  url: string
}

export interface UploadOptions {
  /** Per cent. */
  onProgress?: (percent: number) => void
  /** The caller tells the user itself what went wrong. */
  quiet?: boolean
  /** From `newRequestId()`, kept with the photo: the server stores it once, however often it is sent. */
  requestId?: string
  /** Milliseconds without any progress until it counts as failed; else a minute. */
  timeout?: number
  /** The name of the file's field in the form, where it isn't the usual one. */
  field?: string
}

export type Form = Record<string, string>

export interface Upload<More = unknown> {
  /** Uploads a local file. Settles when the server has stored it, else fails, and the user has read why. */
  (path: string, form?: Form, options?: UploadOptions): Promise<StoredFile & More>
  readonly method: 'POST'
  readonly address: string
  readonly family: Family
  readonly field: string
  readonly details: UploadDetails
}

export interface UploadDetails {
  /** Further form fields that every upload to this address has. */
  form?: (name: string) => Form
  headers?: Record<string, string>
  /** Where a stored file shows, for answers that bring only its code. */
  addressOf?: (code: string) => string
  /** Further fields of the answer that callers get. */
  more?: string[]
  /** The server only looks at the file and keeps nothing: the answer has no code. */
  reads?: boolean
  /** The error message when the server refuses without one. */
  failed?: string
}

type Sender = (upload: Upload, path: string, form: Form, options: UploadOptions) => Promise<StoredFile>

let send: Sender = () => Promise.reject(new Error('Nothing sends files yet: import api/sendFile first'))

/** The request layer registers itself here (dependency injection). */
export function sendFilesThrough(sender: Sender): void {
  send = sender
}

export function upload<More = unknown>(
  address: string,
  family: Family,
  field: string,
  details: UploadDetails = {},
): Upload<More> {
  const call = (path: string, form: Form = {}, options: UploadOptions = {}) =>
    send(call as Upload, path, form, options)
  return Object.assign(call, { method: 'POST', address, family, field, details }) as Upload<More>
}
