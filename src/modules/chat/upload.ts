import { StepEnded } from '@/api/service'
import { sendFile } from '@/common/pictures'
import { isOne } from '@/common/values'
import { showModal } from '@/platform/dialog/dialog'
import { systemService } from '@/settings'

interface Reply {
  code?: unknown
  msg?: string
  data?: { fullurl?: string } | null
}

const tell = (content: string) => showModal({ title: '提示', content, showCancel: false })

/** Stores a picture or a clip on the chat's own server and returns its URL. */
export async function uploadMedia(file: File | string) {
  const url = systemService.chatUploadHost + '/api/common/upload'
  const reply = await sendFile<Reply>({ url, file }, tell)
  if (isOne(reply?.code) && reply?.data?.fullurl) return reply.data.fullurl
  tell(reply?.msg || '发送失败，请重试')
  throw new StepEnded(reply)
}
