/*
 * Builds the contents of seeded chat messages and posts them at times in the past. The builders
 * for pictures, documents and voice first store a file, then return a message whose attachment
 * points at it by download address; the film reuses a file that exists already. Any of these
 * results, or a plain string for a text message, can be handed to `say`, which posts it with the
 * clock set back.
 */
import { MINUTE } from '../../../src/lib/time'
import { basename, extname } from 'node:path'
import type { Card } from '../../../src/api/records/card'
import type { Attachment } from '../../../src/api/records/im'
import { msgType } from '../../../src/lib/im/message'
import { at, now } from '../../clock'
import { downloadAddress, madeFile, storedFiles, storeFile } from '../files'
import type { Scene } from '../files/drawings'
import type { Recipe } from '../files/made'
import { briefing } from '../sop/samples'
import { post, type Talk, type Posted, type StoredMessage } from './model'
import { lock } from './rights'
import { hum } from './sounds'
import { speak } from './voice'

/** Helpers for seeded messages. */

export type Content = string | Posted

/** The rule for files of a chat: only its members can open them. */
const CHAT = 'chat'

/**
 * Size, width and height are fixed figures here, not measured from the file.
 */
export function picture(name: string, scene: Scene, title: string): Posted {
  const recipe = { picture: { scene, hue: 205, title, taken: true } }
  const { attachCode } = madeFile(`${name}.jpg`, recipe, { guarded: true, keeper: CHAT })
  const attachment = {
    url: downloadAddress(attachCode),
    name,
    ext: '.jpg',
    size: 184_320,
    width: 1500,
    height: 900,
  }
  return { messageType: msgType.image, attachment }
}

/** `owner`: only this user can open the file. */
export function attached(file: string, recipe: Recipe, owner = ''): Posted {
  const { attachCode } = madeFile(file, recipe, { guarded: true, keeper: CHAT, owner })
  // The lock needs the code that `madeFile` has just returned. With the default empty owner it is
  // skipped.
  if (owner) lock(attachCode)
  // The name is sent without its extension: `plan.pdf` becomes name `plan` and ext `.pdf`.
  const ext = extname(file)
  return {
    messageType: msgType.file,
    attachment: { url: downloadAddress(attachCode), name: basename(file, ext), ext, size: 48_200 },
  }
}

export const paper = (name: string, lines: string[], owner = ''): Posted =>
  attached(`${name}.pdf`, { pdf: [{ title: name, text: lines }] }, owner)

/**
 * The text is stored under the code of the file, which is how `heardIn` finds it again. The
 * attachment counts milliseconds, so 5 seconds become 5000.
 */
export function voice(seconds: number, says: string): Posted {
  const { attachCode, size } = storeFile({ name: '语音.wav', bytes: hum(seconds), keeper: CHAT })
  speak(attachCode, says)
  const attachment = {
    url: downloadAddress(attachCode),
    name: '语音',
    ext: '.wav',
    size,
    duration: seconds * 1000,
  }
  return { messageType: msgType.audio, attachment }
}

export function film(): Posted {
  const code = briefing().attachCode
  const file = storedFiles.get(code)
  const shown: Recipe = { picture: { scene: 'store', hue: 205, title: '登高作业安全交底' } }
  // A cover that exists is kept, so repeated calls don't make another one.
  if (file) file.picture ??= madeFile('交底.jpg', shown).attachCode
  const size = file?.size
  const attachment: Attachment = {
    url: downloadAddress(code),
    name: '登高作业安全交底',
    ext: '.webm',
    size,
    width: 960,
    height: 540,
    duration: 30_000,
  }
  return { messageType: msgType.video, attachment }
}

export const card = (text: string, content: Card): Posted => ({
  messageType: msgType.custom,
  text,
  attachment: { raw: JSON.stringify(content) },
})

/** Posts a message this number of minutes ago. */
export const say = (from: string, talk: Talk, minutes: number, content: Content): StoredMessage =>
  at(now() - minutes * MINUTE, () =>
    post(from, talk, typeof content === 'string' ? { messageType: msgType.text, text: content } : content),
  )
