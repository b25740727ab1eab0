import { createI18n } from 'vue-i18n'
import { getData, saveData } from '@/platform/storage'
import weiyu from './weiyu'
import zh from './zh'

declare module '@/platform/storage' {
  interface Stored {
    locale: string
  }
}

if (!getData('locale')) saveData('locale', 'zh')

export const i18n = createI18n({
  legacy: false,
  locale: getData('locale'),
  fallbackLocale: 'zh',
  messages: { zh, weiyu },
  // The texts are plain: the build leaves the compiler of placeholders out.
  messageCompiler: message => () => String(message),
})

export const { t } = i18n.global
