import { createPrivateKey, createPublicKey, generateKeyPairSync } from 'node:crypto'
import { linkSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join, resolve } from 'node:path'

const folder = resolve(import.meta.dirname, '../.cache')
const file = join(folder, 'login-key.pem')

/**
 * The key pair of this checkout under which the app sends passwords to the development server. A build for
 * the maker's own servers is given their public key as `VITE_LOGIN_KEY`.
 */
export function loginKey() {
  let pem
  try {
    pem = readFileSync(file, 'utf8')
  } catch {
    const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 })
    mkdirSync(folder, { recursive: true })
    // Linked into place, so that of two copies started at once both use the key of the first.
    const mine = `${file}.${process.pid}`
    writeFileSync(mine, privateKey.export({ type: 'pkcs8', format: 'pem' }), { mode: 0o600 })
    try {
      linkSync(mine, file)
    } catch {
      // The other one was first.
    }
    rmSync(mine)
    pem = readFileSync(file, 'utf8')
  }
  const privateKey = createPrivateKey(pem)
  const publicKey = createPublicKey(privateKey).export({ type: 'spki', format: 'der' }).toString('base64')
  return { privateKey, publicKey }
}
