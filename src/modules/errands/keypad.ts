/** An amount as typed, after another key. It has two decimals at most, and a zero has one. */
export function press(amount: string, key: string) {
  if (key === 'delete') return amount.slice(0, -1) || '0'
  const next = amount === '0' && key !== '.' ? key : amount + key
  return /^\d+(\.\d{0,2})?$/.test(next) && next !== '0.00' ? next : amount
}
