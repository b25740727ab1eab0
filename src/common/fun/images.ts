import { getData } from '@/platform/storage'
import { systemService } from '@/settings'

/** How the image host hands a picture out. */
export type ImageStyle = 'mini' | 'large' | 'png' | 'gif'

const { fileHost, imageHost, bucketHost } = systemService

const doubledHosts = [
  [imageHost, imageHost],
  [imageHost, fileHost],
  [fileHost, fileHost],
  [fileHost, imageHost],
].map(pair => pair.join('/'))

const isAddress = (path: string) => /^[a-z][a-z\d+.-]*:/i.test(path)

const isOurs = (path: string) =>
  [fileHost, imageHost, bucketHost].some(host => path.startsWith(host))

/** Moving and see-through pictures have a style of their own, whatever size is asked for. */
const styleOf = (path: string, wished: ImageStyle) =>
  path.includes('.gif') ? 'gif' : path.includes('.png') ? 'png' : wished

/**
 * The address of one of the operator's pictures. Pictures from elsewhere, such as those the customer
 * has just picked, keep theirs. The poster painter draws from a host of its own.
 */
export function handleOssImage(
  path?: string | null,
  style: ImageStyle = 'mini',
  reader?: 'poster',
): string {
  if (!path) return ''
  const image = doubledHosts
    .reduce((text, doubled) => text.replaceAll(doubled, fileHost), path)
    .replace(/^\//, '')
  const complete = isAddress(image)
  if (complete && !isOurs(image)) return image

  const host = (reader === 'poster' && getData('ossDownDomain')) || systemService.ossHost
  const prefix = complete ? '' : host + '/'
  const suffix = image.includes('@!') ? '' : '@!' + styleOf(image, style)
  return prefix + image + suffix
}
