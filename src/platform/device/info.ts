/*
 * Takes a fresh snapshot of platform, browser and screen on each call, with sizes in CSS pixels.
 */
import { Capacitor } from '@capacitor/core'

export const deviceInfo = () => ({
  platform: Capacitor.getPlatform(),
  system: navigator.userAgent,
  language: navigator.language,
  pixelRatio: devicePixelRatio,
  screenWidth: screen.width,
  screenHeight: screen.height,
  windowWidth: innerWidth,
  windowHeight: innerHeight,
})
