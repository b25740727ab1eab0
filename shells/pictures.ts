import { readFileSync } from 'node:fs'
import { chromium } from 'playwright-core'
import { findChromium } from '../tests/chromium'

/** Draws the icons and start pictures of the phones from public/icon.svg. */
const icon = readFileSync('public/icon.svg', 'utf8')

interface Picture {
  file: string
  size: number
  /** The share of the picture's width that the icon takes. */
  share?: number
  /** What lies around the icon: nothing, the app's ground, or the icon's own colour for phones that cut it out. */
  around?: 'ground' | 'icon'
}

const android = 'android/app/src/main/res'
const ios = 'ios/App/App/Assets.xcassets'

const pictures: Picture[] = [
  { file: `${android}/mipmap-xxxhdpi/ic_launcher.png`, size: 192 },
  // Phones show the middle two thirds of it, in a shape of their own.
  { file: `${android}/drawable-xxxhdpi/launcher.png`, size: 432, share: 2 / 3, around: 'icon' },
  { file: `${android}/drawable-xxxhdpi/splash_icon.png`, size: 384 },
  { file: `${ios}/AppIcon.appiconset/AppIcon-512@2x.png`, size: 1024, around: 'icon' },
  { file: `${ios}/Splash.imageset/splash.png`, size: 2732, share: 0.12, around: 'ground' },
]

const page = ({ share = 1, around }: Picture) => `
  <style>
    body { margin: 0; background: ${around === 'ground' ? '#f8f8f8' : 'none'} }
    svg { position: fixed; inset: 0; margin: auto; width: ${share * 100}% }
    .around { width: 100% }
    .around rect { rx: 0 }
    .around path, .around + svg rect { display: none }
  </style>
  ${around === 'icon' ? icon.replace('<svg', '<svg class="around"') : ''}
  ${icon}`

const browser = await chromium.launch({ executablePath: findChromium() })
const view = await browser.newPage()
for (const picture of pictures) {
  const { file, size, around } = picture
  await view.setViewportSize({ width: size, height: size })
  await view.setContent(page(picture))
  await view.screenshot({ path: file, omitBackground: !around })
}
await browser.close()
