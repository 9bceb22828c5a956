import { fileURLToPath } from 'node:url'
import { mergeConfig } from 'vite'
import app from '../../vite.config.ts'

const here = fileURLToPath(new URL('.', import.meta.url))

/** Pages that are measured beside the app, each built by itself, so that none shares its pieces with another. */
export default mergeConfig(app, {
  root: here,
  base: '/bench/',
  publicDir: false,
  build: { rolldownOptions: { input: `${here}${process.env.BENCH_PAGE}.html` }, emptyOutDir: false },
})
