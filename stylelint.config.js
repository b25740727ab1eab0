const variable = String.raw`var\(--[\w-]+\)`
const whole = pattern => new RegExp(`^(inherit|${pattern})$`)

const advice = (...found) =>
  `Raw value in "${found.join(': ')}": take a variable of src/styles/variables.css`

// Custom properties are exempt, so that artwork can declare its own colours as variables.
const ordinaryProperty = '/^(?!--)/'

export default {
  overrides: [{ files: ['**/*.vue'], customSyntax: 'postcss-html' }],
  referenceFiles: ['src/styles/variables.css'],
  rules: {
    'declaration-property-value-allowed-list': [
      {
        'font-size': [whole(variable)],
        font: [whole(String.raw`((\d00|bold|italic)\s+)*${variable}[^]*`)],
        '/^border-.*radius$/': [whole(String.raw`((0|50%|${variable})[\s/]*)+`)],
        'z-index': [whole(`auto|${variable}`)],
      },
      { message: advice },
    ],
    'declaration-property-value-disallowed-list': [
      {
        [ordinaryProperty]: [
          /(?<!url\()#[\da-f]{3,8}\b/i,
          /\b(rgba?|hsla?|hwb|(ok)?l(ab|ch)|color)\(/i,
        ],
      },
      { message: advice },
    ],
    'selector-disallowed-list': [
      [/[+~]\s*\*/],
      {
        message: selector =>
          `"${selector}" has the browser style all neighbours anew with each new element: write ":where(:not(:first-child))"`,
      },
    ],
    'color-named': ['never', { ignoreProperties: [/^--/], message: advice }],
    // A variable that a template or a parent sets needs a default or a fallback where it is used.
    'no-unknown-custom-properties': true,
  },
}
