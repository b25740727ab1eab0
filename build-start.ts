import type { Plugin } from 'vite'

const groups = [
  { name: 'head-start', test: /src\/head-start/ },
  // All code needed at start goes into one chunk, even the parts that later screens share.
  { name: 'start', tags: ['$initial' as const] },
  // The rest would be hundreds of small files, which are slow to ask for one by one.
  { name: 'home', test: /src\/(components\/delivery-index|screens\/pages\/index)\// },
  { name: 'tabs', test: /src\/screens\/pages\/tabbar\/(?!drive)/ },
  {
    name: 'shared',
    minShareCount: 3,
    // The map and the cleaner of foreign HTML are large, and most customers need neither.
    test: (id: string) => !/leaflet|map-view|dompurify|rich-text/.test(id),
  },
]

/**
 * A folder's `index.ts` names far more than the start takes from it. The rest comes with the screens
 * that use it, as none of these files is imported for what it does by itself.
 */
const quiet = { test: /\/src\/(api|common|modules)\/.*\.ts$/, sideEffects: false }
const treeshake = { moduleSideEffects: [quiet] }

/**
 * Splits the start into two scripts: a small one sends the first requests while the large one
 * loads.
 */
export const quickStart = (): Plugin => ({
  name: 'quick-start',
  apply: 'build',
  config: () => ({
    build: { rolldownOptions: { treeshake, output: { codeSplitting: { groups } } } },
  }),

  // A screen's stylesheet overrides that of the start, so it has to follow it, wherever that stands.
  transform: {
    filter: { id: /vite\/preload-helper/ },
    handler: code => code.replace('document.head.appendChild', 'document.body.appendChild'),
  },

  transformIndexHtml(html, { bundle = {} }) {
    const { fileName } = Object.values(bundle).find(({ name }) => name === 'head-start')!
    const attrs = { type: 'module', async: true, crossorigin: true, src: '/' + fileName }
    // In the head, the styles would hold back the page's own outline of the home.
    const styles = /<link rel="stylesheet"[^>]*>/.exec(html)![0]
    return {
      html: html.replace(styles, '').replace('</body>', `${styles}</body>`),
      tags: [{ tag: 'script', attrs, injectTo: 'head-prepend' }],
    }
  },

  generateBundle: {
    order: 'post',
    handler(_, files) {
      for (const file of Object.values(files)) {
        if (file.type !== 'chunk') continue
        // This hint makes Chromium compile the script while downloading it, not lazily while
        // rendering. Screens are loaded ahead, so their first draw gains too.
        file.code = '//# allFunctionsCalledOnLoad\n' + file.code
      }
    },
  },
})
