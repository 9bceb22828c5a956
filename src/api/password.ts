import { LOGIN_KEY } from './env'

/**
 * Encrypts a password so that only the server can read it. Each time the text is another. What is too long for
 * any password gives an empty text, which the server refuses like a wrong one.
 */
export async function rsaPublicData(text: string): Promise<string> {
  if (!LOGIN_KEY) throw new Error('This build has no VITE_LOGIN_KEY to send passwords with')
  const { JSEncrypt } = await import('jsencrypt')
  const lock = new JSEncrypt()
  lock.setPublicKey(LOGIN_KEY)
  return lock.encrypt(text) || ''
}
