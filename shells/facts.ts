import { readFileSync, writeFileSync } from 'node:fs'
import { buildSettings } from '../build-settings'
import config from '../capacitor.config'

/**
 * Writes name, package id and version of the edition into the Android and iOS projects. Everything
 * else about them, the permissions among it, stands in their own files.
 */
const { appId, appName } = config
const { appVersion, versionCode } = buildSettings

const facts: Record<string, [place: RegExp, value: unknown][]> = {
  'android/app/build.gradle': [
    [/(?<=applicationId ")[^"]*/, appId],
    [/(?<=versionName ")[^"]*/, appVersion],
    [/(?<=versionCode )\d+/, versionCode],
  ],
  'android/app/src/main/res/values/strings.xml': [[/(?<="app_name">)[^<]*/, appName]],
  'ios/App/App/Info.plist': [[/(?<=<key>CFBundleDisplayName<\/key>\s*<string>)[^<]*/, appName]],
  'ios/App/App.xcodeproj/project.pbxproj': [
    [/(?<=PRODUCT_BUNDLE_IDENTIFIER = )[^;]*/g, appId],
    [/(?<=MARKETING_VERSION = )[^;]*/g, appVersion],
    [/(?<=CURRENT_PROJECT_VERSION = )[^;]*/g, versionCode],
  ],
}

for (const [file, values] of Object.entries(facts)) {
  let text = readFileSync(file, 'utf8')
  for (const [place, value] of values) {
    if (text.search(place) < 0) throw new Error(`${file} has no place for ${value}: ${place}`)
    text = text.replace(place, String(value))
  }
  writeFileSync(file, text)
}
