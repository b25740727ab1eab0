/** The icons that operators choose for their categories, as far as the app has its own for them. */
const icons = {
  cart: 'bag',
  deliver: 'parcel',
  location: 'pin',
  my: 'user',
  pay: 'wallet',
  phone: 'phone',
  safe: 'safe',
  service: 'chat',
  shop: 'shop',
  ticket: 'ticket',
  time: 'clock',
} as const

/** The app's icon for a class such as "cuIcon-shop" or "cuIcon-shopfill". */
export function helpIcon(glyph?: string | null) {
  const name = glyph?.replace(/^cuIcon-|fill$/g, '') ?? ''
  return Object.hasOwn(icons, name) ? icons[name as keyof typeof icons] : 'question'
}
