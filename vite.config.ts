import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import { VantResolver } from '@vant/auto-import-resolver'
import { defineConfig } from 'vitest/config'
import { loginKey } from './scripts/login-key.mjs'
import { rpx } from './scripts/rpx.mjs'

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
  // Of the picture encoder only one of its builds is used.
  const codec = '@cornerstonejs/codec-libjpeg-turbo-8bit'
  const named = Object.keys(dependencies).map((name) => (name === codec ? `${codec}/wasmjs` : name))
  return [...named, 'vant/es', ...styles]
}

// Unless it is built for the maker's servers, the app locks passwords for this folder's own.
if (!process.env.VITE_MAIN_HOST) process.env.VITE_LOGIN_KEY ??= loginKey().publicKey

export default defineConfig({
  plugins: [
    vue(),
    // Only the kit's own tags are found by themselves (typed in src/kit.d.ts); everything of ours is imported.
    Components({ dirs: [], dts: false, resolvers: [VantResolver()] }),
  ],
  resolve: { alias: { '@': here('./src') } },
  css: { postcss: { plugins: [rpx()] } },
  optimizeDeps: { include: packages() },
  build: {
    target: 'es2022',
    assetsInlineLimit: 2048,
    modulePreload: { polyfill: false },
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            // What every start needs is one file. `main.ts` stays out: pages that it awaits import from here.
            { name: 'app', tags: ['$initial'], test: (id) => !/(src\/main\.ts|\.html)$/.test(id) },
          ],
        },
      },
    },
  },
  test: {
    include: ['src/**/*.test.ts', 'dev-server/**/*.test.ts', 'scripts/**/*.test.ts'],
    setupFiles: ['scripts/patience.ts'],
    silent: 'passed-only',
    // Many copies may run on one machine.
    testTimeout: 20_000,
    hookTimeout: 60_000,
  },
})
