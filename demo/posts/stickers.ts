/** What students answer with. Each is drawn by this name. */
export const stickers = [
  'thumbs-up',
  'red-heart',
  'face-with-tears-of-joy',
  'loudly-crying-face',
  'folded-hands',
  'partying-face',
  'smiling-face-with-heart-eyes',
  'saluting-face',
  'thinking-face',
  'melting-face',
  'flexed-biceps',
  'fire',
  'hundred-points',
  'panda',
]

/** Posts keep the name of a sticker; the app knows its address. */
export const stickerAddress = (origin: string, name: string) => `${origin}/oss/stickers/${name}.png`

export const stickerAt = (address = '') =>
  stickers.find(name => address.endsWith(`/stickers/${name}.png`))
