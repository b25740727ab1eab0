import type { CapacitorConfig } from '@capacitor/cli'
import { buildSettings } from './build-settings.ts'

const editions: Record<string, { packageId: string } | undefined> = buildSettings.editionTable
const edition = editions[buildSettings.appUid]
if (!edition?.packageId)
  throw new Error(`editionTable names no packageId for ${buildSettings.appUid}`)

const config: CapacitorConfig = {
  appId: edition.packageId,
  appName: 'Tovira',
  webDir: 'dist',
  backgroundColor: '#F8F8F8',
  plugins: {
    // The page extends under the status bar; without this, Android's keyboard would cover the
    // input.
    Keyboard: { resizeOnFullScreen: true },
    // The app closes the launch screen itself. The duration is a fallback for a start that hangs.
    SplashScreen: {
      launchShowDuration: 10_000,
      launchFadeOutDuration: 0,
      backgroundColor: '#F8F8F8',
      showSpinner: true,
      spinnerColor: '#F37A1F',
    },
    StatusBar: { overlaysWebView: true, style: 'LIGHT' },
  },
}

export default config
