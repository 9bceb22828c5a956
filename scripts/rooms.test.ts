import { spawnSync } from 'node:child_process'
import { mkdtempSync, rmSync, mkdirSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join, resolve } from 'node:path'
import { afterAll, describe, expect, test } from 'vitest'
import { examine } from './rooms.mjs'

const setup = (code: string, template = '<p />') =>
  `<script setup lang="ts">\n${code}\n</script>\n<template>${template}</template>`

/** Each wrong tree, and the words that its one fault must hold. */
const wrong: [string, Record<string, string>, RegExp][] = [
  [
    'a lower room calls up',
    { 'src/ui/A.vue': setup("import { session } from '@/session'"), 'src/session/index.ts': '' },
    /^src\/ui\/A\.vue:2 .*Offer a hook/,
  ],
  [
    'a re-export calls up, by a relative way',
    { 'src/lib/a.ts': "\nexport { b } from '../platform/b'", 'src/platform/b.ts': '' },
    /^src\/lib\/a\.ts:2 .*src\/platform/,
  ],
  [
    'a feature climbs through a window',
    { 'src/features/a/x.ts': "import { y } from '@/features/b/y'", 'src/features/b/y.ts': '' },
    /by its door.*'@\/features\/b'/,
  ],
  [
    'the shell climbs too, lazily',
    {
      'src/app/x.ts': "export const x = () => import('@/features/b/pages/Y.vue')",
      'src/features/b/pages/Y.vue': '',
    },
    /by its door/,
  ],
  [
    'a door hands out a page',
    {
      'src/features/a/index.ts': "export const page = () => import('./pages/X.vue')",
      'src/features/a/pages/X.vue': '',
    },
    /hands out no pages/,
  ],
  [
    "a module reads the phone's storage while it loads",
    {
      'src/session/a.ts':
        "const kept = () => storage.get('a')\nfunction list() {\n return kept() ?? []\n}\nlet b = list()",
    },
    /^src\/session\/a\.ts:5 .*first needed/,
  ],
  [
    'a circle',
    {
      'src/lib/a.ts': "import './b'",
      'src/lib/b.ts': "import './c'",
      'src/lib/c.ts': "import './a'",
    },
    /circle: src\/lib\/a\.ts → src\/lib\/b\.ts → src\/lib\/c\.ts → src\/lib\/a\.ts/,
  ],
  [
    'features that know each other, one of them lazily',
    {
      'src/features/a/x.ts': "\nimport type { y } from '@/features/b'",
      'src/features/a/index.ts': '',
      'src/features/b/index.ts': "export const c = () => import('@/features/a')",
    },
    /closes a circle of features: (a → b → a|b → a → b)\. .*hook/,
  ],
  [
    'an endpoint file that reaches the browser through another',
    {
      'src/api/user.ts': "import './help'\nexport const a = endpoint('GET', '/a', 'any')",
      'src/api/help.ts': "import '@/platform/storage'",
      'src/platform/storage/index.ts': '',
    },
    /src\/api\/user\.ts → src\/api\/help\.ts → src\/platform\/storage\/index\.ts/,
  ],
  [
    'the development server takes from the app',
    { 'dev-server/a.ts': "import '../src/session/roles'", 'src/session/roles.ts': '' },
    /Move what both need to src\/lib/,
  ],
  ['HTML in a template', { 'src/ui/A.vue': setup('', '<p>\n<b v-html="x" /></p>') }, /A\.vue:5 .*<RichText>/],
  ['HTML by a binding', { 'src/ui/A.vue': setup('', '<b :innerHTML="x" />') }, /<RichText>/],
  [
    'a pop-up of a page',
    { 'src/features/a/parts/A.vue': setup('', '<van-popup />') },
    /<Sheet> or <TextDialog>/,
  ],
  [
    'a control whose root is called as a page may call something',
    { 'src/ui/A.vue': setup('', '<p class="bar wide" />') },
    /"bar".*two words/,
  ],
]

describe('rooms', () => {
  test.each(wrong)('%s is refused', (_, files, words) => {
    const faults = examine(files)
    expect(faults).toHaveLength(1)
    expect(faults[0]).toMatch(words)
  })

  test('a well-built tree passes', () => {
    const files = {
      'src/features/a/pages.ts': "export default { x: () => import('./pages/X.vue') }",
      'src/features/a/pages/X.vue': setup(
        "import { y } from '@/features/b'\nimport { get } from '@/api/user'",
      ),
      'src/platform/pages/index.ts': '',
      'src/features/b/index.ts':
        "import '@/platform/pages'\nexport { y } from './y'\nexport const Z = () => import('./parts/Z.vue')",
      'src/features/b/y.ts': "import type { Z } from './z'\nexport const y = 1",
      'src/features/b/z.ts': "import { y } from './y'\nexport type Z = typeof y",
      'src/features/b/parts/Z.vue': setup(''),
      'src/api/user.ts':
        "import { endpoint } from './endpoint'\nexport const get = endpoint('GET', '/a', 'any')",
      'src/api/endpoint.ts': "import '@/lib/time'",
      'src/lib/time.ts': '',
      'src/ui/RichText.vue': setup('', '<div v-html="clean" />'),
      'src/ui/Sheet.vue': setup('', '<van-popup />'),
      'dev-server/a.ts': "import { get } from '@/api/user'",
    }
    expect(examine(files)).toEqual([])
  })
})

describe("the browser's own things outside src/platform", () => {
  const folder = mkdtempSync(join(tmpdir(), 'lint-'))
  afterAll(() => rmSync(folder, { recursive: true }))

  /** Every complaint as "line: what, and what to do instead". */
  const lint = (file: string, code: string): string[] => {
    mkdirSync(dirname(join(folder, file)), { recursive: true })
    writeFileSync(join(folder, file), code)
    writeFileSync(join(folder, '.oxlintrc.json'), JSON.stringify({ extends: [resolve('.oxlintrc.json')] }))
    const { stdout } = spawnSync(resolve('node_modules/.bin/oxlint'), ['-f', 'json', file], {
      cwd: folder,
      encoding: 'utf8',
    })
    return JSON.parse(stdout).diagnostics.map(
      (one: { message: string; help?: string; labels: { span: { line: number } }[] }) =>
        `${one.labels[0]?.span.line}: ${one.message} ${one.help}`,
    )
  }

  test('each is refused with its replacement, also through window', () => {
    const names = ['localStorage', 'sessionStorage', 'indexedDB', 'navigator', 'history', 'location']
    const uses = [...names, 'WebSocket', 'fetch', 'XMLHttpRequest', 'window.location', 'document.cookie']
    const said = lint(
      'src/ui/A.vue',
      setup(uses.map((name, index) => `const a${index} = ${name}`).join('\n')),
    )
    for (const [index, name] of uses.entries())
      expect(
        said.find((one) => one.startsWith(`${index + 2}: `) && one.includes('@/')),
        name,
      ).toBeTruthy()
    expect(lint('src/ui/b.ts', "document.body.innerHTML = 'x'")[0]).toContain('<RichText>')
  })

  test('platform uses them, and a local name is nobody else’s', () => {
    expect(lint('src/platform/files/a.ts', "export const a = () => fetch('x')")).toEqual([])
    expect(lint('src/ui/c.ts', 'export const at = (location: string) => location')).toEqual([])
  })
})
