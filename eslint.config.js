/*
 * Sets the lint rules for the app, its tests and its locales. Two general rule sets come first,
 * then our own settings, then blocks that hold only for certain folders. The local rule
 * `component-names` compares the name under which a `.vue` file is imported with its file name;
 * the folder blocks mostly forbid syntax and imports that would go round the app's own helpers.
 */
import ts from 'typescript-eslint'
import vue from 'eslint-plugin-vue'

/**
 * `coupon-picker.vue` is `CouponPicker` wherever it is imported, unless something else there has
 * that name.
 */
const componentNames = {
  create({ report, sourceCode }) {
    // `id` is the local name and the second argument the node of the import path. If a dynamic
    // import has a computed path, `value` is undefined; the pattern then finds no `.vue` in it and
    // nothing is reported.
    function check(id, { value }) {
      const [, file] = /([^/]+)\.vue$/.exec(value) ?? []
      // A screen called index is named by its folder.
      if (!file || file === 'index') return
      // Raises the first letter and each letter after a hyphen or underscore, and drops the
      // separator: `coupon-picker` becomes `CouponPicker`.
      const name = file.replace(/(?:^|[-_])(\w)/g, (_, letter) => letter.toUpperCase())
      // Another name is accepted only if the expected one is already taken in the same scope, for
      // example by an imported type.
      if (id.name !== name && !sourceCode.getScope(id).set.has(name))
        report({ node: id, message: `This component is called ${name}, after its file.` })
    }
    return {
      ImportDefaultSpecifier: ({ local, parent }) => check(local, parent.source),
      'CallExpression[callee.name="defineAsyncComponent"] ImportExpression'(node) {
        // Ancestors run from the program inwards, and only a variable declared directly with
        // `defineAsyncComponent(...)` matches. Where the call stands elsewhere, such as in an
        // object, there is no name to compare and the import is passed over.
        const isComponent = ({ init }) => init?.callee?.name === 'defineAsyncComponent'
        const component = sourceCode.getAncestors(node).find(isComponent)
        if (component) check(component.id, node.source)
      },
    }
  },
}

/** The build takes a module of ours only for what others use of it. */
const bareImport = {
  selector: 'ImportDeclaration[specifiers.length=0][source.value!=/css$/]',
  message: 'The build leaves this import out. Call a function of the file.',
}

/**
 * Shared by the import rule and the template rule below, so that both ways to a foreign `t` give
 * the same advice.
 */
const oneT = "Texts come from `import { t } from '@/locales'`."

/**
 * Order matters: where several blocks match a file, the later one replaces a rule's options and
 * doesn't add to them. That is why `bareImport` stands again in the block for screens, components
 * and modules; without it there, those folders would lose the check that the wider `src` block
 * gives them.
 */
export default ts.config(
  { ignores: ['dist', 'android', 'ios'] },
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  {
    languageOptions: { parserOptions: { parser: ts.parser } },
    plugins: { tovira: { rules: { 'component-names': componentNames } } },
    rules: {
      'tovira/component-names': 'error',
      'vue/multi-word-component-names': 'off',
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/html-self-closing': 'off',
      'vue/html-indent': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/require-default-prop': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      // Some components draw nothing themselves.
      'vue/valid-template-root': 'off',
      'no-undef': 'off',
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', varsIgnorePattern: '^_' },
      ],
    },
  },
  {
    files: ['tests/**/*.flow.ts', 'tests/every-screen/**'],
    rules: {
      'no-restricted-properties': [
        'error',
        {
          property: 'waitForTimeout',
          message:
            'On a slow machine it is over too soon. `settled` waits for the app, `page.clock` moves its timers, and a pause of the customer is `linger`.',
        },
      ],
    },
  },
  {
    // Only our own `t` checks its keys.
    files: ['src/**'],
    ignores: ['src/locales/**'],
    rules: {
      '@typescript-eslint/no-restricted-imports': ['error', { name: 'vue-i18n', message: oneT }],
      'vue/no-restricted-syntax': ['error', { selector: 'Identifier[name="$t"]', message: oneT }],
    },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.ts'],
    rules: { 'no-restricted-syntax': ['error', bareImport] },
  },
  {
    files: ['src/{screens,components,modules}/**'],
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        bareImport,
        {
          selector:
            'CallExpression[callee.name=/^(get|save|remove)Data$/] > Literal[value=/^(settings|userInfo|zoneInfo|zone_id)$/]',
          message: 'Settings, user and zone are read and changed through the store.',
        },
        {
          selector:
            'ImportDeclaration[source.value=/platform.storage$/] > ImportSpecifier[imported.name=/^((get|save|remove)Data|storageOf)$/]',
          message: "The storage is reached through '@/common/fun' and '@/common/hand-over'.",
        },
        {
          selector:
            'CallExpression[callee.name=/^(use(Record|PagedList|ScreenList|TabbedList)|asCustomer|after)$/] ArrowFunctionExpression[async=true] > BlockStatement > :has(AwaitExpression) ~ :matches(:not(IfStatement):has(AwaitExpression), ReturnStatement[argument.callee.name!="asReply"]:has(CallExpression[callee.name!=/^(asReply|dataOf)$/]))',
          message:
            'After a pause, a renewal in the background would speak. What comes first goes into `after`.',
        },
      ],
    },
  },
)
