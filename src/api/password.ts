import { JSEncrypt } from 'jsencrypt'
import { LOGIN_KEY } from './env'

/** Encrypts a password so that only the server can read it; it fits up to 245 bytes. Each time the text is another. */
export function rsaPublicData(text: string): string {
  const lock = new JSEncrypt()
  lock.setPublicKey(LOGIN_KEY)
  const block = lock.encrypt(text)
  if (!block)
    throw new Error("This password can't be encrypted: it is too long, or the build has no VITE_LOGIN_KEY")
  return block
}
