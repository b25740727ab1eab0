import type { Storefront } from './storefront'

/** A shop's pictures as the server sends them: paths separated by commas, or a list of records. */
type Papers = string | { image: string }[]

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The pictures that the customer wants to see, so that their screen needs no request. */
    shopImageData: Papers
  }
}

/** "facade" means the pictures of a shop's rooms, and any other type its licences. */
export const papersOf = ({ extra, licences }: Storefront, type?: string): Papers =>
  (type === 'facade' ? extra?.facade_urls : licences) ?? []

export const picturesIn = (papers: Papers) =>
  (typeof papers === 'string' ? papers.split(',') : papers.map(({ image }) => image)).filter(
    Boolean,
  )
