import { Capacitor, WebView } from '@capacitor/core'
import { restart } from './app'

/**
 * Updates on phones come as a whole package for Android's installer, or as a zip of the web files.
 * A browser needs neither, since it always loads the newest files.
 */

/** Downloads a file to the phone, reporting progress from 0 to 1, and returns its path. */
export async function download(url: string, onProgress: (share: number) => void = () => {}) {
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const progress = await Filesystem.addListener('progress', status => {
    if (status.url === url && status.contentLength > 0)
      onProgress(status.bytes / status.contentLength)
  })
  try {
    const name = url.split(/[?#]/)[0].split('/').pop()!
    const { path } = await Filesystem.downloadFile({
      url,
      path: name,
      directory: Directory.Cache,
      progress: true,
      connectTimeout: 60_000,
      readTimeout: 60_000,
    })
    return path!
  } finally {
    progress.remove()
  }
}

/** Opens Android's installer on a downloaded package. */
export async function installPackage(path: string) {
  const { FileOpener } = await import('@capacitor-community/file-opener')
  await FileOpener.open({
    filePath: path,
    contentType: 'application/vnd.android.package-archive',
  })
}

/**
 * Downloads and unpacks a zip of the built app. Returns a function that restarts the app with the
 * new files; until it is called, the current ones stay in use.
 */
export async function installPages(url: string): Promise<(() => void) | undefined> {
  if (!Capacitor.isNativePlatform()) return reloadOnce(url)
  const { unzipSync } = await import('fflate')
  const packed = await fetch(Capacitor.convertFileSrc(await download(url)))
  const files = Object.entries(unzipSync(new Uint8Array(await packed.arrayBuffer()))).filter(
    ([path]) => !path.endsWith('/'),
  )
  const escapes = files.some(([path]) => path.startsWith('/') || path.split(/[/\\]/).includes('..'))
  if (escapes || !files.some(([path]) => path === 'index.html')) {
    throw new Error(`${url} does not hold the app's pages`)
  }
  const path = await write(files)
  return () => {
    // The first call unloads this page, so it can't be awaited before the second.
    WebView.setServerBasePath({ path })
    WebView.persistServerBasePath()
  }
}

/** If one reload didn't bring the new version, a second won't either, so none is offered. */
function reloadOnce(url: string) {
  const key = 'tovira.reloadedFor'
  if (sessionStorage.getItem(key) === url) return undefined
  sessionStorage.setItem(key, url)
  return () => restart()
}

/** Two folders take turns, so that the files in use stay intact while the new ones are written. */
async function write(files: [string, Uint8Array][]) {
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const directory = Directory.Data
  const inUse = (await WebView.getServerBasePath()).path
  const folder = inUse.endsWith('pages-1') ? 'pages-2' : 'pages-1'
  await Filesystem.rmdir({ path: folder, directory, recursive: true }).catch(() => {})
  for (const [path, content] of files) {
    await Filesystem.writeFile({
      path: `${folder}/${path}`,
      data: base64(content),
      directory,
      recursive: true,
    })
  }
  const { uri } = await Filesystem.getUri({ path: folder, directory })
  return decodeURI(uri.replace('file://', ''))
}

function base64(content: Uint8Array) {
  let text = ''
  for (const byte of content) text += String.fromCharCode(byte)
  return btoa(text)
}
