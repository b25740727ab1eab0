import { apiHost, getCommonParams } from '@/api/common-params'
import { askToLogin } from '@/api/reports'
import { encode } from '@/api/line'
import { StepEnded, type ApiReply } from '@/api/service'
import { busy, hideLoading, showToast } from '@/platform/dialog/dialog'
import { vedarava } from '@/platform/vedarava'
import { useStore } from '@/store'

export interface Upload {
  /** What the file is for ("social.info.add"). */
  _name_: string
  /** A picked file, or its local address. */
  file: File | string
}

const timeLimit = 60_000

/** Uploads a picture. Gives the path under which the server keeps it. */
export const uploadImgStart = (image: Upload) => busy('上传中...', () => upload(image))

/** The same without an indicator, for those who upload several. */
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
  // The browser names the parts' boundary itself.
  delete headerParams['content-type']
  const form = new FormData()
  for (const [name, value] of encode(postDataParams)) form.append(name, value)
  form.append('file', await open(file))
  const response = await fetch(apiHost() + '/api/upload_img/start', {
    method: 'POST',
    headers: headerParams,
    body: form,
    signal: AbortSignal.timeout(timeLimit),
  })
  return (await response.json()) ?? {}
}

/** A local address has no file name; the server tells a picture's format by its ending. */
async function open(file: File | string) {
  if (typeof file !== 'string') return file
  const content = await (await fetch(file)).blob()
  const ending = content.type.split('/')[1] ?? 'png'
  return new File([content], `image.${ending}`, { type: content.type })
}
