import { getData, saveData } from '@/common/fun'
import { storedTexts } from '@/common/values'

const MOST = 10

/** The words that the customer searched for last, newest first. */
export const searchedWords = () => storedTexts(getData('historyhSearchWords'))

export function rememberWord(word: string) {
  const words = [word, ...searchedWords().filter(other => other !== word)].slice(0, MOST)
  saveData('historyhSearchWords', JSON.stringify(words))
  return words
}

export function forgetWords() {
  saveData('historyhSearchWords', '')
  return []
}
