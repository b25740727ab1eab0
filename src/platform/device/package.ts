import { Capacitor, WebView } from '@capacitor/core'
import { restart } from './app'

/**
 * New versions of the app on phones: a whole package for Android's installer, or only its pages. The
 * browser needs neither, since it always loads the newest pages.
 */

/** Fetches a file to the phone, telling the share that is there (0 to 1). Gives its path. */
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
 * Fetches the app's pages, packed as a zip file of the built app. Gives what starts the app anew with
 * them; until then the present ones stay in use.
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
    // The first call leaves this page, so nobody can wait for it.
    WebView.setServerBasePath({ path })
    WebView.persistServerBasePath()
  }
}

/** Where a reload has not brought the new pages, another one won't: there is nothing to start then. */
function reloadOnce(url: string) {
  const key = 'tovira.reloadedFor'
  if (sessionStorage.getItem(key) === url) return undefined
  sessionStorage.setItem(key, url)
  return () => restart()
}

/** There are two folders, so that the pages in use stay whole while the next ones arrive. */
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
