import { StepEnded } from '@/api/service'
import { openPicture } from './file'

interface Parcel {
  url: string
  headers?: Record<string, string>
  /** Sent along with the file. */
  fields?: URLSearchParams
  /** A picked file, or its local address. */
  file: File | string
}

const timeLimit = 60_000

const underWay = new Set<AbortController>()

/** Lets go of whoever waits for an upload. Nobody is told of a failure then. */
export const callOffUploads = () => underWay.forEach(upload => upload.abort())

/** Uploads a file and gives the reply. `tell` is for a failure, after which the action ends. */
export async function sendFile<Reply>(
  { url, headers, fields = new URLSearchParams(), file }: Parcel,
  tell: (failure: string) => void,
): Promise<Reply | null> {
  const upload = new AbortController()
  const limit = AbortSignal.timeout(timeLimit)
  limit.onabort = () => upload.abort()
  underWay.add(upload)
  try {
    const body = new FormData()
    for (const [name, value] of fields) body.append(name, value)
    body.append('file', await openPicture(file))
    const response = await fetch(url, { method: 'POST', headers, body, signal: upload.signal })
    return await response.json()
  } catch (error) {
    const isCalledOff = upload.signal.aborted && !limit.aborted
    const reason = limit.aborted ? limit.reason : error
    if (!isCalledOff) tell(JSON.stringify({ errMsg: `uploadFile:fail ${reason}` }))
    throw new StepEnded(error)
  } finally {
    underWay.delete(upload)
  }
}
