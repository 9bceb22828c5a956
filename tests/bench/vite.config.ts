import { fileURLToPath } from 'node:url'
import { mergeConfig, type UserConfig } from 'vite'
import app from '../../vite.config.ts'

const here = fileURLToPath(new URL('.', import.meta.url))
const page = process.env.BENCH_PAGE

// What makes the app start sooner must not shorten its measure: the bare page is built as anybody would build it.
const { build: _, ...plain } = app as UserConfig
const atOnce = (plugin: unknown) => (plugin as { name?: string }).name === 'compile-at-once'
const base = page === 'bare' ? { ...plain, plugins: plain.plugins!.filter((one) => !atOnce(one)) } : app

/** Pages that are measured beside the app, each built by itself, so that none shares its pieces with another. */
export default mergeConfig(base, {
  root: here,
  base: '/bench/',
  publicDir: false,
  build: { rolldownOptions: { input: `${here}${page}.html` }, emptyOutDir: false },
})
