import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import { VantResolver } from '@vant/auto-import-resolver'
import { defineConfig } from 'vitest/config'
import { loginKey } from './scripts/login-key.mjs'
import { answers } from './scripts/build/answers.mjs'
import { apart } from './scripts/build/apart.mjs'
import { kitFont } from './scripts/build/kit-font.mjs'
import { clamp } from './scripts/build/clamp.mjs'
import { rpx } from './scripts/build/rpx.mjs'
import { inVw } from './src/lib/rpx.ts'
import { noForgottenDesk, policy } from './scripts/build/settings.mjs'
import { siteFirst, worker } from './scripts/build/worker.mjs'
import {
  compileAtOnce,
  firstFiles,
  firstPages,
  noCircles,
  shortMap,
  slimStart,
} from './scripts/build/chunks.mjs'
import { findFirstPages } from './scripts/build/first.mjs'

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/**
 * All that the app may load from its packages, told beforehand: a package that the development server finds
 * only when a page first asks for it makes it reload the whole app.
 */
function packages(): string[] {
  const { dependencies } = JSON.parse(readFileSync(here('./package.json'), 'utf8')) as {
    dependencies: Record<string, string>
  }
  const styles = readdirSync(here('./node_modules/vant/es'), { withFileTypes: true })
    .filter(
      (entry) => entry.isDirectory() && readdirSync(`${entry.parentPath}/${entry.name}`).includes('style'),
    )
    .flatMap(({ name }) => [`vant/es/${name}/style`, `vant/es/${name}/style/index`])
  // Of these only some of their builds are used.
  const builds: Record<string, string | string[]> = {
    echarts: ['core', 'charts', 'components', 'renderers'],
    'pdfjs-dist': 'legacy/build/pdf.mjs',
    'zxing-wasm': 'reader',
  }
  // It finds its own code beside it, and only a worker asks for it.
  const whole = Object.keys(dependencies).filter((name) => name !== '@sqlite.org/sqlite-wasm')
  const named = whole.flatMap((name) =>
    builds[name] ? [builds[name]].flat().map((build) => `${name}/${build}`) : name,
  )
  return [...named, 'vant/es', ...styles]
}

const { version } = JSON.parse(readFileSync(here('./package.json'), 'utf8')) as { version: string }
process.env.VITE_APP_VERSION ??= version

// Unless the maker's servers answer it, the app locks passwords for this folder's own.
if (!process.env.VITE_MAIN_HOST && !process.env.SERVER) process.env.VITE_LOGIN_KEY ??= loginKey().publicKey

const pageCount = readdirSync(here('./src/features'), { recursive: true, encoding: 'utf8' }).filter((file) =>
  /\/pages\/\w+\.vue$/.test(file),
).length

const first = findFirstPages()

export default defineConfig({
  plugins: [
    slimStart,
    noCircles,
    compileAtOnce,
    apart,
    answers,
    kitFont,
    firstFiles(first),
    shortMap,
    policy,
    siteFirst,
    worker,
    noForgottenDesk,
    vue(),
    // Only the kit's own tags are found by themselves (typed in src/kit.d.ts); everything of ours is imported.
    Components({ dirs: [], dts: false, resolvers: [VantResolver()] }),
  ],
  resolve: { alias: { '@': here('./src') } },
  // No component here is written in the old way. Without it Vue is smaller, and draws sooner.
  define: { __VUE_OPTIONS_API__: 'false' },
  css: { postcss: { plugins: [clamp(), rpx(inVw)] } },
  optimizeDeps: { include: packages(), exclude: ['@sqlite.org/sqlite-wasm'] },
  build: {
    target: 'es2022',
    assetsInlineLimit: 2048,
    modulePreload: { polyfill: false },
    // An import map leads from names without a hash to the files. So a changed file renames no other: after one changed
    // text a phone fetches 1 file, else 498.
    chunkImportMap: true,
    rolldownOptions: {
      // What features lend each other lazily, some of them import outright, too.
      checks: { ineffectiveDynamicImport: false, ineffectiveChunkOptimization: false },
      output: {
        codeSplitting: {
          groups: [
            // What every start needs comes in three files of like size, which the browser compiles side by side.
            { name: 'vue', tags: ['$initial'], test: /node_modules\/@vue/, priority: 2 },
            {
              name: 'phone',
              tags: ['$initial'],
              test: /node_modules|src\/(platform|session|api|lib)\//,
              priority: 1,
            },
            { name: 'app', tags: ['$initial'] },
            ...firstPages(first),
            // The line to the server begins when the first page is there, and waits for nothing that others share.
            { name: 'line', test: /src\/platform\/socket\//, priority: 1 },
            // So does what keeps the app on the phone.
            { name: 'offline', test: /src\/platform\/offline\//, priority: 1 },
            // On a bad line each file costs a round trip. So the small things that many pages use are one more file,
            // fetched while the first page is looked at, and what a feature's pages share is one for each feature.
            {
              name: 'shared',
              test: /src\/(api|lib|session|platform|ui)\/|node_modules\/@?vant\//,
              minShareCount: Math.max(3, Math.round(pageCount / 20)),
              maxModuleSize: 15_000,
            },
            // A first page draws these. In the file of a feature that has them too, they would bring all of it.
            { name: 'shared', test: /src\/ui\/(FloatButton|TimeLine)\.vue/ },
            {
              name: (id) => /src\/features\/([^/]+)\//.exec(id)?.[1],
              minShareCount: 2,
              maxModuleSize: 15_000,
            },
          ],
        },
      },
    },
  },
  test: {
    include: ['src/**/*.test.ts', 'dev-server/**/*.test.ts', 'scripts/**/*.test.ts'],
    globalSetup: 'scripts/temporary.ts',
    setupFiles: ['scripts/patience.ts'],
    // The kit's parts import their styles, which Node can't.
    server: { deps: { inline: ['vant'] } },
    silent: 'passed-only',
    // The other half is for the checks and journeys, which run at the same time.
    maxWorkers: '50%',
    testTimeout: 60_000,
    hookTimeout: 60_000,
  },
})
