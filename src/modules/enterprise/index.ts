import { code } from '@/common/values'
import type { Code } from '@/store/types'

/** By `size`. */
export const sizeArray = [
  '0-29人',
  '30-99人',
  '100-499人',
  '500-999人',
  '1000-10000人',
  '10000人以上',
]

const blank = {
  name: '',
  logo: '',
  license: '',
  company_intro: '',
  company_trade: '',
  company_address: '',
  /** "longitude,latitude". */
  company_position: '',
  /** The server's own; it gets back what it gave. */
  sub_industry_ids: '',
}

export type Enterprise = typeof blank & {
  /** An index of `sizeArray`, -1 for none. */
  size: number
}

/** What the server may leave out, or write as a number. */
type Sent = { [Field in keyof Enterprise]?: Code | null }

/** The customer's application for the mark beside their posts. */
export interface Certification extends Sent {
  /** 0 under review, 1 approved, 2 refused. */
  verify_status?: Code
  /** Why it was refused. */
  verify_remark?: string | null
  created_at?: string
  updated_at?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/social_info/companyInfo': Certification | null
    '/social_info/publicCompanyInfo': Sent | null
  }
}

export function readEnterprise(sent: Sent | null | undefined): Enterprise {
  const texts = Object.keys(blank).map(name => [name, String(sent?.[name as keyof Sent] ?? '')])
  const size = code(sent?.size)
  return { ...(Object.fromEntries(texts) as typeof blank), size: sizeArray[size] ? size : -1 }
}

/** A text of the enterprise's page, where a line also ends at a comma. The Chinese comma is not one. */
export const linesOf = (text: string) => (text ? text.split(/\r?\n|,/) : ['暂无数据'])
