import type values from '../settings.example.json'

/** These lists are empty in settings.example.json, so their types can't be inferred from it. */
interface Lists {
  ownZoneUserIds: string[]
  bottomLogoEditions: { appId: string; logo: string }[]
  noPhoneAuthAppIds: string[]
  noLoadingLogoAppIds: string[]
  noTimeRowAppIds: string[]
  phoneBindExemptAppIds: string[]
  aboutHiddenAuthIds: string[]
  quorlenAppIds: string[]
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
