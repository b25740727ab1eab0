/** An amount as typed, after another key, or why the key is refused. It counts in yuan. */
export function press(amount: string, key: string): { amount: string; refusal?: string } {
  if (key === 'delete') return { amount: amount.slice(0, -1) }
  if (key === '.' && amount.includes('.')) return { amount }
  if (amount.length >= 9) return { amount, refusal: '超过限制位数，不可输入' }
  const next = key === '.' && !amount ? '0.' : amount + key
  return /\.\d{3}/.test(next) ? { amount, refusal: '最多两位小数' } : { amount: next }
}
