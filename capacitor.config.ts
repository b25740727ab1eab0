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
  // Without it Android's keyboard hides what is typed, since the page reaches under the status bar.
  plugins: { Keyboard: { resizeOnFullScreen: true } },
}

export default config
