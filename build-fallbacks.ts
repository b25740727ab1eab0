import type { Plugin } from 'postcss'

/**
 * Vant's controls set their variables on the root. There, a control whose stylesheet comes late has
 * the styles of the whole page worked out anew. So each variable becomes a fallback where it is used.
 */
export const fallbacks = (): Plugin => ({
  postcssPlugin: 'fallbacks',
  Once(sheet) {
    if (!/\/vant\/es\/[\w-]+\/index\.css/.test(sheet.source?.input.file ?? '')) return
    const values = new Map<string, string>()
    sheet.walkRules(/:root/, rule => {
      rule.walkDecls(({ prop, value }) => void values.set(prop, value))
      rule.remove()
    })
    const fill = (value: string): string =>
      value.replace(/var\((--[\w-]+)\)/g, (use, name) =>
        values.has(name) ? `var(${name}, ${fill(values.get(name)!)})` : use,
      )
    sheet.walkDecls(declaration => void (declaration.value = fill(declaration.value)))
  },
})
