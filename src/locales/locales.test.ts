// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { computed } from 'vue'
import { locale, t } from '.'

// `baoCun` has no entry in `weiyu`, so it stays Chinese while the other text changes within the
// same computed value.
it('follows a change of language, in Chinese where the language has no text', () => {
  const shown = computed(() => [t('guanYuWoMen'), t('baoCun')])
  expect(shown.value).toEqual(['关于我们', '保存'])
  locale.value = 'weiyu'
  expect(shown.value).toEqual(['بىز توغرىسىدا', '保存'])
})
