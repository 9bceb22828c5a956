/*
 * Calls the build plugins' hooks directly with made-up settings, so no build runs, and compares
 * the app's source with the sample of settings. `policy.configResolved` has to run before
 * `withPolicy`, which reads the hosts that it leaves in the module. The last test uses relative
 * paths, so it must start in the project's root.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { noForgottenDesk, policy, withPolicy } from './settings.mjs'

test('a build for the servers of the maker names its environment, or stops', () => {
  const build = (env: object) => () => noForgottenDesk.configResolved({ env } as never)
  expect(build({ VITE_MAIN_HOST: 'https://a.example' })).toThrow(/VITE_ENV_NAME/)
  expect(build({ VITE_MAIN_HOST: 'https://a.example', VITE_ENV_NAME: 'online' })).not.toThrow()
  expect(build({})).not.toThrow()
})

test('the built page runs only its own scripts, and reaches the hosts of its settings', () => {
  policy.configResolved({
    env: { VITE_MAIN_HOST: 'http://a.example:8080/x', VITE_MAP_TILES: 'https://b.example/{z}' },
  } as never)
  const html = withPolicy('<meta charset="utf-8" /><script>let a</script>')
  const rule = (name: string) => new RegExp(`${name} ([^;"]*)`).exec(html)![1]
  // A SHA-256 hash has 32 bytes, which Base64 writes as 43 characters and one `=`.
  expect(rule('script-src')).toMatch(/^'self' 'wasm-unsafe-eval' 'sha256-[\w+/]{43}='$/)
  // The paths `/x` and `/{z}` are cut off, and a host is followed by its web socket twin.
  expect(rule('connect-src')).toContain('http://a.example:8080 ws://a.example:8080 https://b.example')
})

test('the sample of settings names all that the app reads', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((name) =>
    /\.(ts|vue)$/.test(name),
  )
  // Goes by text, so a name in a string or a comment counts as read.
  const read = files.flatMap((name) => readFileSync(`src/${name}`, 'utf8').match(/VITE_[A-Z_]+/g) ?? [])
  const sample = readFileSync('.env.example', 'utf8')
  // The version stands in package.json.
  const known = new Set(['VITE_APP_VERSION', ...(sample.match(/^VITE_[A-Z_]+/gm) ?? [])])
  expect(read.filter((name) => !known.has(name))).toEqual([])
})
