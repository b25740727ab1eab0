/** Lengths are pixels of the finished picture. */

interface Place {
  /** The offset from the parent box's top left corner. Items without `x` are laid out in sequence. */
  x?: number
  y?: number
  /** The space between this item and the previous one. */
  gap?: number
}

/** The picture is scaled to fill its size and cropped around its centre. */
export interface Picture extends Place {
  picture: string
  width: number
  height: number
  radius?: number
}

export interface Text extends Place {
  text: string
  size: number
  color?: string
  bold?: boolean
  struck?: boolean
  /** Longer text wraps, and ends in "…" if it needs more than `lines` lines. */
  width?: number
  lines?: number
  /** Longer text is made smaller instead of wrapped. */
  shrinks?: boolean
}

/** A QR code. */
export interface Code extends Place {
  code: string
  width: number
  /** A small picture in the middle. */
  icon?: string
}

/** A box is as large as its items, unless `width` or `height` is given. */
export interface Box extends Place {
  items: Item[]
  /** Lays the items out side by side instead of top to bottom. */
  row?: boolean
  align?: 'middle' | 'end'
  width?: number
  height?: number
  padding?: number
  radius?: number
  background?: string
}

export type Item = Picture | Text | Code | Box
