import { decodeEntities } from '@/common/mixin'

export interface ArticlePart {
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

const keepWhiteTags = (html: string) =>
  html.replace(/<([\w:-]+)[^>]*>|<\/([\w:-]+)>/g, (tag, opened, closed) =>
    whiteTags.has((opened ?? closed).toLowerCase()) ? tag : '',
  )

const pictureOrBreak = /(<img[^>]*>)|[\n\r\u2028\u2029]+/i
const link = /(<a\b[^>]*\bhref\s*=\s*["'][^>]*>.*?(?:<\/a>|$))/i
const movieLink = /^<a\b.*\.(?:mp4|flv|avi|mov|rmvb|rm|3gp)(?![a-z\d])/i

const pictureIn = (run: string) =>
  run.startsWith('<img') ? decodeEntities(/"(http[^"]*)"/.exec(run)?.[1] ?? '') : ''

/** Links to a video usually show its address, but some show a caption. */
function videoIn(piece: string) {
  if (!movieLink.test(piece)) return ''
  const href = /\bhref\s*=\s*(["'])(.*?)\1/i.exec(piece)?.[2] ?? ''
  const addresses = [piece.replace(/<[^>]*>/g, ''), href].map(text => decodeEntities(text).trim())
  return addresses.find(address => /^https?:/i.test(address)) ?? ''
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
  for (const piece of run.split(link)) {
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
