/**
 * Typed yuan as whole thousandths, read from the digits, because 2.01 * 1000 is less than 2010. The
 * fourth decimal and those after it are cut off. A text that is no amount gives NaN.
 */
export function thousandths(typed: string | number) {
  const [, whole, decimals] = /^\+?(\d*)\.?(\d*)$/.exec(String(typed).trim()) ?? []
  return whole === undefined ? NaN : Number(whole + decimals.slice(0, 3).padEnd(3, '0'))
}

/** Thousandths as yuan, rounded down to whole cents and without trailing zeros. */
export const mathFloor = (amount: unknown) => Math.floor((Number(amount) || 0) / 10) / 100
