import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { fallbacks } from './build-fallbacks.ts'
import { buildSettings } from './build-settings.ts'
import { quickStart } from './build-start.ts'
import { demoServer } from './demo/vite-plugin.ts'
import { rpx } from './src/platform/rpx-postcss.ts'
import { SecondTries } from './tests/second-tries.ts'
import { LongestFirst } from './tests/sequencer.ts'

export default defineConfig({
  plugins: [vue(), demoServer(), quickStart()],
  define: {
    __SETTINGS__: JSON.stringify(buildSettings),
    __VUE_OPTIONS_API__: false,
    __VUE_I18N_LEGACY_API__: false,
    __INTLIFY_DROP_MESSAGE_COMPILER__: true,
  },
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [rpx(), fallbacks()] } },
  build: {
    // The oldest phones that the README promises.
    target: ['ios16', 'chrome110'],
    chunkSizeWarningLimit: 800,
    license: { fileName: 'licences.md' },
  },
  test: {
    setupFiles: ['tests/setup.ts'],
    silent: 'passed-only',
    reporters: ['default', new SecondTries()],
    sequence: { sequencer: LongestFirst },
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['src/**/*.test.ts', 'demo/**/*.test.ts'],
          setupFiles: ['tests/unit-setup.ts'],
          // Some tests open components that are compiled only then, which takes a busy machine long.
          testTimeout: 30_000,
        },
      },
      {
        extends: true,
        test: {
          name: 'flows',
          include: ['tests/**/*.flow.ts'],
          setupFiles: ['tests/flow-setup.ts'],
          globalSetup: 'tests/global-setup.ts',
          // Each flow gets its own browser context and demo operator, so files can share loaded
          // modules.
          isolate: false,
          // Each worker's browser keeps more than one core busy.
          maxWorkers: '60%',
          sequence: { groupOrder: 1 },
          testTimeout: 120_000,
          hookTimeout: 60_000,
          expect: { poll: { timeout: 20_000 } },
        },
      },
    ],
  },
})
