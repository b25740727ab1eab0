import type { Component } from 'vue'

type Module = { default: Component }

/** Apart from the start, which would otherwise carry the names of all files. */
export const files = import.meta.glob<Module>([
  './**/*.vue',
  '!./**/components/**',
  '!./pages/index/*',
])
