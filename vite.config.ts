import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import { VantResolver } from '@vant/auto-import-resolver'
import { defineConfig } from 'vitest/config'
import { rpx } from './scripts/rpx.mjs'

export default defineConfig({
  plugins: [
    vue(),
    // Only the kit's own tags are found by themselves; everything of ours is imported.
    Components({ dirs: [], dts: 'src/kit.d.ts', resolvers: [VantResolver()] }),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [rpx()] } },
  build: { target: 'es2022', assetsInlineLimit: 2048 },
  test: { include: ['src/**/*.test.ts', 'dev-server/**/*.test.ts', 'scripts/**/*.test.ts'] },
})
