/** Lengths are pixels of the finished picture. */

interface Place {
  /** The corner inside the box around it. Elements without one follow each other. */
  x?: number
  y?: number
  /** Room between it and the one that it follows. */
  gap?: number
}

/** Fills its frame; what doesn't fit is cut off evenly. */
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
  /** Wider texts go on in the next line, or end in "…" after the last one allowed. */
  width?: number
  lines?: number
}

/** A QR code. */
export interface Code extends Place {
  code: string
  width: number
  /** A small picture in the middle. */
  icon?: string
}

/** As large as its elements, unless it says otherwise. */
export interface Box extends Place {
  items: Item[]
  /** One beside the other, in place of one below the other. */
  row?: boolean
  align?: 'middle' | 'end'
  width?: number
  height?: number
  padding?: number
  radius?: number
  background?: string
}

export type Item = Picture | Text | Code | Box
