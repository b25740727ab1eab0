import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig, type Plugin } from 'vitest/config'
import { buildSettings } from './build-settings.ts'
import { demoServer } from './demo/vite-plugin.ts'
import { rpx } from './src/platform/rpx-postcss.ts'

/** Told so, the browser compiles the start beside its download, not bit by bit while it draws. */
const eagerStart: Plugin = {
  name: 'eager-start',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      for (const file of Object.values(files)) {
        if (file.type === 'chunk' && file.name === 'start') {
          file.code = '//# allFunctionsCalledOnLoad\n' + file.code
        }
      }
    },
  },
}

export default defineConfig({
  plugins: [vue(), demoServer(), eagerStart],
  define: {
    __SETTINGS__: JSON.stringify(buildSettings),
    __VUE_I18N_LEGACY_API__: false,
    __INTLIFY_DROP_MESSAGE_COMPILER__: true,
  },
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [rpx()] } },
  build: {
    target: 'es2022',
    chunkSizeWarningLimit: 800,
    // What every start needs comes in one piece, however many screens share parts of it.
    rolldownOptions: {
      output: { codeSplitting: { groups: [{ name: 'start', tags: ['$initial'] }] } },
    },
  },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['src/**/*.test.ts', 'demo/**/*.test.ts'],
          environment: 'happy-dom',
        },
      },
      {
        extends: true,
        test: {
          name: 'flows',
          include: ['tests/**/*.flow.ts'],
          testTimeout: 60_000,
          hookTimeout: 60_000,
          expect: { poll: { timeout: 20_000 } },
        },
      },
    ],
  },
})
