import { createI18n } from 'vue-i18n'
import { getData, saveData } from '@/platform/storage'
import weiyu from './weiyu'
import zh, { type TextKey } from './zh'

export type { TextKey }

declare module '@/platform/storage' {
  interface Stored {
    locale: string
  }
}

if (!getData('locale')) saveData('locale', 'zh')

const texts = createI18n<false>({
  legacy: false,
  locale: getData('locale'),
  fallbackLocale: 'zh',
  messages: { zh, weiyu },
  // The texts have no placeholders, so the build leaves out vue-i18n's message compiler.
  messageCompiler: message => () => String(message),
}).global

export const { locale } = texts

/** The text in the chosen language. A template or a computed value that calls it follows a change. */
export const t = (key: TextKey) => texts.t(key)
