import { mkdirSync, readFileSync, readdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'

const compressed = promisify(brotliCompress)

/**
 * Writes a compressed copy of the build's files into its folder `br`, which the web server sends in their place: a
 * quarter less than what it compresses itself while a phone waits.
 */
export async function compressBuild(folder) {
  const names = readdirSync(join(folder, 'assets')).filter((name) =>
    /\.(js|mjs|css|svg|json|wasm|bin)$/.test(name),
  )
  mkdirSync(join(folder, 'br/assets'), { recursive: true })
  await Promise.all(
    names.map(async (name) => {
      const file = join('assets', name)
      writeFileSync(join(folder, 'br', file), await compressed(readFileSync(join(folder, file))))
    }),
  )
}
