/** From the screens down to the platform: a layer imports only from those below it. */
const layers = ['screens', 'components', 'modules', 'common', 'api', 'store', 'platform']

/**
 * Matches paths that end in `.test.ts`, such as `src/common/values.test.ts`. The rules take
 * patterns as strings, so the backslash is doubled to keep the dot literal. The pattern works in
 * two directions: it exempts tests from `no-screen` and `plain-kit`, while in `no-fixture` it
 * names both the files that may import test material and the files that the rest of `src` may not
 * import. A change here shifts all three rules at once.
 */
const test = '\\.test\\.ts$'
/**
 * Matches a file called exactly `fixture.ts` in some folder: `src/modules/cart/fixture.ts` fits,
 * `cart-fixture.ts` doesn't, as the slash is part of the pattern. Two rules lean on it together.
 * `module-index` lets a fixture be imported past its module's index, and `no-fixture` then narrows
 * that, within `src`, to tests and other fixtures.
 */
const fixture = '/fixture\\.ts$'

// `$1` in a `to` stands for what the first brackets of its `from` have matched.
const rules = [
  ...layers.slice(1).map((layer, above) => ({
    name: 'one-way',
    comment: `Imports go one way: ${layers.join(' → ')}.`,
    from: { path: `^src/${layer}/` },
    to: { path: `^src/(${layers.slice(0, above + 1).join('|')})/` },
  })),
  {
    name: 'no-screen',
    comment: 'Nobody imports a screen. What two screens share is a component.',
    from: { pathNot: ['^src/screens/index\\.ts$', test] },
    to: { path: '^src/screens/.+\\.vue$', pathNot: '/components/' },
  },
  {
    name: 'own-area',
    comment: 'A widget that a second area needs moves to src/components.',
    from: { path: '^(src/screens/|src/)([^/]+/|)([^/]+/|)([^/]+/|)([^/]+/|)' },
    to: {
      path: '^src/screens/.+/components/',
      pathNot: '^$1($2|$2$3|$2$3$4|$2$3$4$5)components/',
    },
  },
  {
    name: 'plain-kit',
    comment: 'A control of the kit knows nothing of the app.',
    from: { path: '^src/components/kit/', pathNot: test },
    to: {
      path: '^src/',
      pathNot: '^src/(components/kit|platform|common/values|common/rate)/',
      dependencyTypesNot: ['type-only'],
    },
  },
  {
    name: 'module-index',
    comment: "A module's index.ts names what others may use.",
    from: { path: '^(src/modules/[^/]+/|.+)' },
    to: { path: '^src/modules/', pathNot: ['^$1', '^src/modules/[^/]+/index\\.ts$', fixture] },
  },
  {
    name: 'no-demo',
    comment: 'The app knows nothing of the demo operator and of the flows.',
    from: { path: '^src/' },
    to: { path: '^(demo|tests)/' },
  },
  {
    name: 'no-fixture',
    comment: 'Fixtures are for tests.',
    from: { path: '^src/', pathNot: [test, fixture] },
    to: { path: [test, fixture] },
  },
  {
    name: 'no-circle',
    comment: 'Move what both need into a third file, or open the circle with a passed function.',
    from: {},
    to: { circular: true, viaOnly: { dependencyTypesNot: ['type-only'] } },
  },
  {
    name: 'not-found',
    comment: 'No rule can hold for an import that leads nowhere.',
    from: {},
    to: { couldNotResolve: true },
  },
]

/** @type {import('dependency-cruiser').IConfiguration} */
export default {
  forbidden: rules.map(rule => ({ ...rule, severity: 'error' })),
  options: {
    doNotFollow: { path: 'node_modules' },
    tsConfig: { fileName: 'tsconfig.json' },
    tsPreCompilationDeps: true,
    skipAnalysisNotInRules: true,
    enhancedResolveOptions: {
      exportsFields: ['exports'],
      conditionNames: ['import', 'types', 'default'],
      extensions: ['.ts', '.js', '.d.ts'],
    },
  },
}
