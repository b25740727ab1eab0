import type values from '../settings.example.json'

/**
 * These lists are empty in settings.example.json, so their types can't be inferred from it. An app id is
 * an edition's `wxAppId`.
 */
interface Lists {
  /** Users who always start in their own zone. */
  ownZoneUserIds: string[]
  /** Editions with a logo of their own at the foot of a screen. */
  bottomLogoEditions: { appId: string; logo: string }[]
  /** Editions that can't ask the messenger for the customer's phone number. */
  noPhoneAuthAppIds: string[]
  /** Editions without a picture while a screen loads. */
  noLoadingLogoAppIds: string[]
  /** Editions whose checkout leaves out the delivery time. */
  noTimeRowAppIds: string[]
  /** Editions that need no phone number after the login. */
  phoneBindExemptAppIds: string[]
  /** Operators (by `auth_id`) without the row 关于我们 in the settings. */
  aboutHiddenAuthIds: string[]
  /** Editions that list local deals by their goods once a kind of shops is chosen. */
  quorlenAppIds: string[]
  /** Editions whose convenience board can't be searched. */
  noBoardSearchAppIds: string[]
}

/** The build's own settings: settings.json laid over settings.example.json, put in by the bundler. */
declare const __SETTINGS__: Omit<typeof values, keyof Lists> & Lists

interface Edition {
  wxAppId: string
  wxOriginalId: string
}

const { debug, IS_BETA, debugInfo, ...build } = __SETTINGS__

/** A host left empty is the server that the app itself came from. */
const host = (value: string, folder = '') => value || location.origin + folder

const fileHost = host(build.ossHost, '/oss')

/** How a run begins. Whether it goes on like that, `platform/run-mode.ts` knows. */
export const firstMode = { debug, IS_BETA, debugInfo }

/** The build's configuration. */
export const systemService = {
  ...build,
  apiHost: host(build.apiHost),
  apiHostBeta: host(build.apiHostBeta),
  ossHost: fileHost,
  fileHost,
  imageHost: host(build.imageHost, '/oss-image'),
  bucketHost: host(build.bucketHost, '/oss-bucket'),
  chatUploadHost: host(build.chatUploadHost, '/chat'),
  shareHost: host(build.shareHost),
  shareHostBeta: host(build.shareHostBeta),
  messengerHost: host(build.messengerHost, '/messenger'),
  amapHost: host(build.amapHost, '/amap'),
  qqMapHost: host(build.qqMapHost, '/qqmap'),
  timetableHost: host(build.timetableHost),
  partnersPage: host(build.partnersPage, '/data/h5/partners'),
  printUploadPage: host(build.printUploadPage, '/data/h5/print-upload'),
  tileUrl: build.tileUrl || location.origin + '/tiles/{z}/{x}/{y}.svg',
} as const

export const editionTable: Record<number, Edition | undefined> = build.editionTable
