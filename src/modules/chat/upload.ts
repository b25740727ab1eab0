import { StepEnded } from '@/api/service'
import { isOne } from '@/common/values'
import { showModal } from '@/platform/dialog/dialog'
import { systemService } from '@/settings'

interface Reply {
  code?: unknown
  msg?: string
  data?: { fullurl?: string } | null
}

const timeLimit = 60_000

async function send(file: File): Promise<Reply | null> {
  const body = new FormData()
  body.append('file', file)
  const url = systemService.chatUploadHost + '/api/common/upload'
  const signal = AbortSignal.timeout(timeLimit)
  const response = await fetch(url, { method: 'POST', body, signal })
  return response.json()
}

function fail(content: string, reason: unknown): never {
  showModal({ title: '提示', content, showCancel: false })
  throw new StepEnded(reason)
}

/** Stores a picture or a clip on the chat's own server and returns its URL. */
export async function uploadMedia(file: File) {
  const reply = await send(file).catch(error =>
    fail(JSON.stringify({ errMsg: `uploadFile:fail ${error}` }), error),
  )
  const url = reply?.data?.fullurl
  return isOne(reply?.code) && url ? url : fail(reply?.msg || '发送失败，请重试', reply)
}
