import { apiHost, getCommonParams } from '@/api/common-params'
import { askToLogin } from '@/api/reports'
import { encode } from '@/api/line'
import { StepEnded, type ApiReply } from '@/api/service'
import { busy, hideLoading, showToast } from '@/platform/dialog/dialog'
import { vedarava } from '@/platform/vedarava'
import { useStore } from '@/store'
import { openPicture } from './file'

interface Upload {
  /** What the file is for ("social.info.add"). */
  _name_: string
  /** A picked file, or its local address. */
  file: File | string
}

const timeLimit = 60_000

/** Uploads a picture behind a loading indicator and returns its path on the server. */
export const uploadImgStart = (image: Upload) => busy('上传中...', () => upload(image))

/** Uploads without an indicator, for callers that show one for several pictures. */
export async function upload(image: Upload) {
  const reply = await send(image).catch(error => {
    showToast('获取图片上传失败2：' + JSON.stringify({ errMsg: `uploadFile:fail ${error}` }))
    throw new StepEnded(error)
  })
  if (reply.status === 1 && reply.data?.path1) return reply.data.path1
  if (reply.status === -1) {
    useStore().setSkeletonShow(false)
    hideLoading()
    askToLogin(reply.msg)
  } else {
    showToast('获取图片上传失败1：' + JSON.stringify(reply.msg ?? ''))
    vedarava.log('获取图片上传失败', reply)
  }
  throw new StepEnded(reply)
}

async function send({ _name_, file }: Upload): Promise<ApiReply<{ path1: string }>> {
  const { headerParams, postDataParams } = getCommonParams({ _name_, time: Date.now() })
  // The browser must set the content type itself, to include the multipart boundary.
  delete headerParams['content-type']
  const form = new FormData()
  for (const [name, value] of encode(postDataParams)) form.append(name, value)
  form.append('file', await openPicture(file))
  const response = await fetch(apiHost() + '/api/upload_img/start', {
    method: 'POST',
    headers: headerParams,
    body: form,
    signal: AbortSignal.timeout(timeLimit),
  })
  return (await response.json()) ?? {}
}
