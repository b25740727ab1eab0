import { apiHost, getCommonParams } from '@/api/common-params'
import { askToLogin } from '@/api/reports'
import { encode } from '@/api/line'
import { StepEnded, type ApiReply } from '@/api/service'
import { isOffline, noLine } from '@/platform/device/network'
import { busy, hideLoading, showToast } from '@/platform/dialog/dialog'
import { vedarava } from '@/platform/vedarava'
import { useStore } from '@/store'
import { callOffUploads, sendFile } from './send-file'

interface Upload {
  /** What the file is for ("social.info.add"). */
  _name_: string
  /** A picked file, or its local address. */
  file: File | string
}

/** Shows that files are on their way. A customer who doesn't want to wait can call them off. */
export const uploading = <T>(work: () => Promise<T>, text = '上传中...') =>
  busy(text, work, true, callOffUploads)

/** Uploads a picture behind a loading indicator and returns its path on the server. */
export const uploadImgStart = (image: Upload) => uploading(() => upload(image))

/** Uploads without an indicator, for callers that show one for several pictures. */
export async function upload({ _name_, file }: Upload) {
  const { headerParams, postDataParams } = getCommonParams({ _name_, time: Date.now() })
  // The browser must set the content type itself, to include the multipart boundary.
  delete headerParams['content-type']
  const reply = await sendFile<ApiReply<{ path1: string }>>(
    {
      url: apiHost() + '/api/upload_img/start',
      headers: headerParams,
      fields: encode(postDataParams),
      file,
    },
    failure => showToast(isOffline() ? noLine : '获取图片上传失败2：' + failure),
  )
  if (reply?.status === 1 && reply.data?.path1) return reply.data.path1
  if (reply?.status === -1) {
    useStore().setSkeletonShow(false)
    hideLoading()
    askToLogin(reply.msg)
  } else {
    showToast('获取图片上传失败1：' + JSON.stringify(reply?.msg ?? ''))
    vedarava.log('获取图片上传失败', reply)
  }
  throw new StepEnded(reply)
}
