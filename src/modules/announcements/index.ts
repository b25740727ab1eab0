import { urlAnalysis } from '@/common/fun'
import { showModal } from '@/platform/dialog/dialog'

interface Announcement {
  title: string
  content: string
  link?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/announce/newest': Announcement[] | null
  }
}

/** Follows the announcement's link, or else shows its whole text. */
export function openAnnouncement({ link, title, content }: Announcement) {
  if (link) urlAnalysis(link)
  else showModal({ title, content, showCancel: false })
}
