import { saveData } from '@/platform/storage'
import type { LayoutStyle, NavbarStyle } from '@/store/types'

declare module '@/platform/storage' {
  interface Stored {
    customNavbarStyleApi: NavbarStyle
  }
}

const brandOrange = '#F37A1F'

const whites = ['#fff', '#ffffff', 'white', 'rgb(255,255,255)', 'rgba(255,255,255,1)']

export const isWhite = (colour: string) => whites.includes(colour.toLowerCase())

export const rgbToHex = (...colour: [red: number, green: number, blue: number]) =>
  '#' + colour.map(part => part.toString(16).padStart(2, '0')).join('')

const opaque = (colour: string) => {
  if (!colour.includes('rgba')) return colour
  const [red, green, blue] = (colour.match(/\d+/g) ?? []).map(Number)
  return rgbToHex(red, green, blue)
}

function picture({ individuation_image_url, background_image_url }: LayoutStyle) {
  if (individuation_image_url) return { type: 'topImage', image: individuation_image_url } as const
  if (background_image_url) return { type: 'bgImage', image: background_image_url } as const
  return { type: 'color' } as const
}

/** The top bar's style for a layout. The home screen's is also stored, because its banner needs it. */
export function handleIndexPageNavbar(config: LayoutStyle, page?: 'index'): NavbarStyle {
  const [first, second] = config.theme_color ?? []
  const leading = first || second || brandOrange
  const colors = [opaque(leading), second || leading]
  if (config.theme_color?.length) config.theme_color = colors
  const style: NavbarStyle = {
    ...picture(config),
    colors,
    titleColor: isWhite(colors[0]) ? '#333333' : '#FFFFFF',
  }
  if (page === 'index') saveData('customNavbarStyleApi', style)
  return style
}

/** The bar's style while a slide shows that may have a picture of its own for it. */
export const styleForSlide = (style: NavbarStyle, picture?: string): NavbarStyle =>
  picture ? { ...style, type: 'bgImage', image: picture } : style
