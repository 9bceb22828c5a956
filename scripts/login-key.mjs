import { createPrivateKey, createPublicKey, generateKeyPairSync } from 'node:crypto'
import { linkSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join, resolve } from 'node:path'

const folder = resolve(import.meta.dirname, '../.cache')
const file = join(folder, 'login-key.pem')

/**
 * Answers the RSA key pair with which the app encrypts passwords for the development server; it is made once for each
 * checkout. A build for the maker's own servers gets their public key as `VITE_LOGIN_KEY`.
 */
export function loginKey() {
  let pem
  try {
    pem = readFileSync(file, 'utf8')
  } catch {
    const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 })
    mkdirSync(folder, { recursive: true })
    // The file is linked into place, which fails if it exists: of two processes started at once, both use the first
    // one's key.
    const mine = `${file}.${process.pid}`
    writeFileSync(mine, privateKey.export({ type: 'pkcs8', format: 'pem' }), { mode: 0o600 })
    try {
      linkSync(mine, file)
    } catch {
      // Another process has just written its key.
    }
    rmSync(mine)
    pem = readFileSync(file, 'utf8')
  }
  const privateKey = createPrivateKey(pem)
  const publicKey = createPublicKey(privateKey).export({ type: 'spki', format: 'der' }).toString('base64')
  return { privateKey, publicKey }
}
