/** Converts rpx (750 = the app's width) to a CSS length, for styles that are set at run time. */
export const rpx = (size: number) => `${size / 100}rem`

/** Converts every rpx length in a style value, such as "4rpx 12rpx". */
export const rpxStyle = (text: string) =>
  text.replace(/(-?[\d.]+)rpx\b/g, (_, size) => rpx(Number(size)))

/** Converts rpx to CSS pixels at the current window width. */
export const rpxToPx = (size: number) =>
  (size / 100) * parseFloat(getComputedStyle(document.documentElement).fontSize)
