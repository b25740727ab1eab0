import { decodeEntities } from '@/common/mixin'

interface ArticlePart {
  kind: 'picture' | 'text' | 'video'
  /** An address, or formatted text. */
  content: string
}

const whiteTags = new Set([
  'span',
  'p',
  'video',
  'h1',
  'h2',
  'h3',
  'h4',
  'h5',
  'h6',
  'body',
  'img',
  'b',
  'a',
])

/** Text that no reader is meant to see. Word processors add much of it. */
const hidden = /<!--.*?-->|<(style|script)\b.*?<\/\1>/gis

const keepWhiteTags = (html: string) =>
  html.replace(hidden, '').replace(/<([\w:-]+)[^>]*>|<\/([\w:-]+)>/g, (tag, opened, closed) =>
    // A line break inside a tag must not cut it in two.
    whiteTags.has((opened ?? closed).toLowerCase()) ? tag.replace(/\s+/g, ' ') : '',
  )

const pictureOrBreak = /(<img[^>]*>)|[\n\r\u2028\u2029]+/i
const linkOrVideo =
  /(<a\b[^>]* href\s*=\s*["'][^>]*>.*?(?:<\/a>|$)|<video\b[^>]*>(?:.*?<\/video>)?)/i
const movie = /^https?:.*\.(?:mp4|flv|avi|mov|rmvb|rm|3gp)(?:$|[?#&])/i

const pictureIn = (run: string) =>
  run.startsWith('<img') ? decodeEntities(/"(http[^"]*)"/.exec(run)?.[1] ?? '') : ''

/** Links to a video usually show its address, but some show a caption or only its beginning. */
function videoIn(piece: string) {
  const target = / (?:href|src)\s*=\s*(["'])(.*?)\1/i.exec(piece)?.[2]
  if (!target) return ''
  const addresses = [piece.replace(/<[^>]*>/g, ''), target].map(text => decodeEntities(text).trim())
  return addresses.find(address => movie.test(address)) ?? ''
}

/** Closing tags whose opening ones stand before a picture or a video would show as a gap. */
const withoutTornTags = (html: string) => html.replace(/^(?:\s|<\/[^>]*>)+/, '')

const isBlank = (html: string) => !html.replace(/<(?!img)[^>]*>/gi, '').trim()

function partsOf(run: string): ArticlePart[] {
  const picture = pictureIn(run)
  if (picture) return [{ kind: 'picture', content: picture }]

  const parts: ArticlePart[] = []
  let text = ''
  function endText() {
    if (!isBlank(text)) parts.push({ kind: 'text', content: withoutTornTags(text) })
    text = ''
  }
  for (const piece of run.split(linkOrVideo)) {
    const video = videoIn(piece)
    if (video) {
      endText()
      parts.push({ kind: 'video', content: video })
    } else {
      // Other links stay within their sentence.
      text += piece
    }
  }
  endText()
  return parts
}

/** Cuts an article into pictures, videos and formatted text, which ends at each line break. */
export const articleParts = (html: string) =>
  keepWhiteTags(html)
    .split(pictureOrBreak)
    .flatMap(run => (run ? partsOf(run) : []))
