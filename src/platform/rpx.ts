/** A length of the design (750 = the app's width) for styles set while the app runs. */
export const rpx = (size: number) => `${size / 100}rem`

/** The same for the text of a style, such as "4rpx 12rpx". */
export const rpxStyle = (text: string) =>
  text.replace(/(-?[\d.]+)rpx\b/g, (_, size) => rpx(Number(size)))

/** The same length in the pixels of this screen. */
export const rpxToPx = (size: number) =>
  (size / 100) * parseFloat(getComputedStyle(document.documentElement).fontSize)
