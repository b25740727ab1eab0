const graphemes = new Intl.Segmenter('zh', { granularity: 'grapheme' })

const signsOf = (text: string) => Array.from(graphemes.segment(text), part => part.segment)

function shorten(line: string, fits: (line: string) => boolean) {
  const signs = signsOf(line)
  while (signs.length && !fits(signs.join('') + '…')) signs.pop()
  return signs.join('') + '…'
}

/** Breaks a text into lines that fit. If more than `most` are needed, the last ends in "…". */
export function breakLines(text: string, fits: (line: string) => boolean, most = Infinity) {
  const lines: string[] = []
  let line = ''
  for (const sign of signsOf(text)) {
    if (line && !fits(line + sign)) {
      if (lines.length + 1 === most) return [...lines, shorten(line, fits)]
      lines.push(line)
      line = ''
    }
    line += sign
  }
  return [...lines, line]
}
