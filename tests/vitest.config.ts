import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'

const root = fileURLToPath(new URL('..', import.meta.url))

export default defineConfig({
  root,
  resolve: { alias: { '@': `${root}src` } },
  test: {
    include: ['tests/**/*.journey.ts'],
    pool: 'forks',
    // A worker keeps its server and its browser from one journey to the next.
    isolate: false,
    maxWorkers: '100%',
    testTimeout: 240_000,
    expect: { poll: { timeout: 30_000 } },
  },
})
