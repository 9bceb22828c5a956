import {
  constants,
  privateDecrypt,
  randomBytes,
  scryptSync,
  timingSafeEqual,
  type KeyObject,
} from 'node:crypto'
import { loginKey } from '../../../scripts/login-key.mjs'

/** The salted hash of a password, as the account stores it. */
export function hashOf(password: string, salt = randomBytes(8).toString('hex')): string {
  return `${salt}:${scryptSync(password, salt, 32, { N: 1024 }).toString('hex')}`
}

export function matches(password: string, hash: string | undefined): boolean {
  if (!hash) return false
  const [salt = ''] = hash.split(':')
  return timingSafeEqual(Buffer.from(hash), Buffer.from(hashOf(password, salt)))
}

let key: KeyObject | undefined

/** Decrypts a password from the app; undefined if that fails. */
export function decrypted(sent: unknown): string | undefined {
  key ??= loginKey().privateKey as KeyObject
  try {
    // Some versions of Node refuse this padding in `privateDecrypt`, so it is removed here: 00 02, random bytes other
    // than 00, 00, then the text.
    const block = privateDecrypt(
      { key, padding: constants.RSA_NO_PADDING },
      Buffer.from(String(sent), 'base64'),
    )
    const end = block.indexOf(0, 2)
    if (block[0] !== 0 || block[1] !== 2 || end < 10) return undefined
    return block.subarray(end + 1).toString('utf8')
  } catch {
    return undefined
  }
}
