import { getData } from '@/platform/storage'
import { systemService } from '@/settings'

/** The variants in which the image host serves a picture. */
export type ImageStyle = 'mini' | 'large' | 'png' | 'gif'

const { fileHost, imageHost, bucketHost } = systemService

const doubledHosts = [
  [imageHost, imageHost],
  [imageHost, fileHost],
  [fileHost, fileHost],
  [fileHost, imageHost],
].map(pair => pair.join('/'))

const isAddress = (path: string) => /^[a-z][a-z\d+.-]*:/i.test(path)

const ourHosts = [fileHost, imageHost, bucketHost]

const isOurs = (path: string) => ourHosts.some(host => path.startsWith(host))

/** GIFs and PNGs always get their own style, which preserves animation and transparency. */
const styleOf = (path: string, wished: ImageStyle) =>
  path.includes('.gif') ? 'gif' : path.includes('.png') ? 'png' : wished

/** The operator may have a host of their own for pictures. */
export const pictureHost = () => getData('ossHost') || systemService.ossHost

/** The path by which the server knows one of its pictures, from the address at which it is shown. */
export function picturePath(address: string) {
  const host = [pictureHost(), ...ourHosts].find(host => address.startsWith(host + '/')) ?? ''
  return address.slice(host.length)
}

/**
 * Builds the URL of one of the operator's pictures. Other URLs, such as that of a picture the
 * customer has just picked, are returned unchanged. Posters load their pictures from a separate
 * host.
 */
export function handleOssImage(
  path?: string | null,
  style: ImageStyle = 'mini',
  reader?: 'poster',
): string {
  // Damaged records hold numbers here.
  if (!path || typeof path !== 'string') return ''
  const image = doubledHosts
    .reduce((text, doubled) => text.replaceAll(doubled, fileHost), path)
    .replace(/^\//, '')
  const complete = isAddress(image)
  if (complete && !isOurs(image)) return image

  const host = (reader === 'poster' && getData('ossDownDomain')) || pictureHost()
  const prefix = complete ? '' : host + '/'
  const suffix = image.includes('@!') ? '' : '@!' + styleOf(image, style)
  return prefix + image + suffix
}
