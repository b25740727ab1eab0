import { getData, saveData } from '@/common/fun'
import { storedTexts } from '@/common/values'

declare module '@/store/types' {
  interface Settings {
    /** 0: no phrases are offered for a remark. */
    order_quick_remark_open?: Code
  }
}

export const REMARK_LIMIT = 100

export const sysQuickList = [
  '不要辣',
  '少放辣',
  '少放油',
  '多放辣',
  '不要香菜',
  '不要洋葱',
  '多点醋',
  '多点葱',
]

/** The remark with a phrase added; undefined if the phrase doesn't fit in whole. */
export function withPhrase(text: string, phrase: string) {
  const longer = text ? `${text}，${phrase}` : phrase
  return longer.length > REMARK_LIMIT ? undefined : longer
}

/** The customer's own phrases, oldest first. */
export const ownPhrases = () => storedTexts(getData('historyOrderRemark'))

const keep = (phrases: string[]) => saveData('historyOrderRemark', JSON.stringify(phrases))

export function learnPhrases(text: string) {
  const own = ownPhrases()
  const isNew = (part: string) => part.trim() && !own.includes(part) && !sysQuickList.includes(part)
  const added = new Set(text.split(/[,，]/).filter(isNew))
  if (added.size) keep([...own, ...added])
}

export const forgetPhrase = (phrase: string) => keep(ownPhrases().filter(own => own !== phrase))
