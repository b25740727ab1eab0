import type { Plugin } from 'vite'

const groups = [
  { name: 'head-start', test: /src\/head-start/ },
  // What every start needs comes in one piece, however many screens share parts of it.
  { name: 'start', tags: ['$initial' as const] },
]

/** Builds the start as two files: a small one that asks the server while the large one is loading. */
export const quickStart = (): Plugin => ({
  name: 'quick-start',
  apply: 'build',
  config: () => ({ build: { rolldownOptions: { output: { codeSplitting: { groups } } } } }),

  transformIndexHtml(_, { bundle = {} }) {
    const { fileName } = Object.values(bundle).find(({ name }) => name === 'head-start')!
    const attrs = { type: 'module', async: true, crossorigin: true, src: '/' + fileName }
    return [{ tag: 'script', attrs, injectTo: 'head-prepend' }]
  },

  generateBundle: {
    order: 'post',
    handler(_, files) {
      for (const file of Object.values(files)) {
        if (file.type !== 'chunk' || !file.isEntry) continue
        // Told so, the browser compiles it beside its download, not bit by bit while it draws.
        file.code = '//# allFunctionsCalledOnLoad\n' + file.code
      }
    },
  },
})
