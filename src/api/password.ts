import { LOGIN_KEY } from './env'

/** Encrypts a password so that only the server can read it. Each time the text is another. */
export async function rsaPublicData(text: string): Promise<string> {
  const { JSEncrypt } = await import('jsencrypt')
  const lock = new JSEncrypt()
  lock.setPublicKey(LOGIN_KEY)
  const block = lock.encrypt(text)
  if (!block)
    throw new Error('The password could not be encrypted: too long, or the build has no VITE_LOGIN_KEY')
  return block
}
