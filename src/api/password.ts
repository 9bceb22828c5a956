import { JSEncrypt } from 'jsencrypt'
import { LOGIN_KEY } from './env'

/**
 * Encrypts a password with the server's public key (RSA). It may have up to 245 bytes. Random padding makes each
 * result different.
 */
export function rsaPublicData(text: string): string {
  const lock = new JSEncrypt()
  lock.setPublicKey(LOGIN_KEY)
  const block = lock.encrypt(text)
  if (!block)
    throw new Error("This password can't be encrypted: it is too long, or the build has no VITE_LOGIN_KEY")
  return block
}
