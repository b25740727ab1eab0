// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest'
import { StepEnded } from '@/api/service'
import { modals, notice } from '@/platform/dialog/dialog'
import { clearData, saveData } from '@/platform/storage'
import { storePictures, storePicturesTogether, type Picture } from '.'
import { uploadImgStart } from './upload'

const picture = { _name_: 'social.info.add', file: new File(['x'], 'cat.png') }

/**
 * Builds a new Response for each call, since a body can be read only once. A string goes out as it
 * is, so that an HTML page makes `response.json()` throw, and an Error rejects as a lost
 * connection does.
 */
const answer = (body: unknown) =>
  vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () =>
      body instanceof Error
        ? Promise.reject(body)
        : new Response(typeof body === 'string' ? body : JSON.stringify(body)),
    )

afterEach(() => {
  vi.restoreAllMocks()
  modals.value = []
  clearData()
})

it('sends the file with signed fields and gives its place on the server', async () => {
  const fetched = answer({ status: 1, data: { path1: '/uploads/1.png' } })
  expect(await uploadImgStart(picture)).toBe('/uploads/1.png')
  // The picture is already a File, so `openPicture` fetches nothing and the first call is the
  // upload itself.
  const { body, headers } = fetched.mock.calls[0][1]!
  const form = body as FormData
  expect((form.get('file') as File).name).toBe('cat.png')
  expect(form.get('_name_')).toBe('social.info.add')
  expect(form.get('sign')).toMatch(/^[0-9a-f]{32}$/)
  expect(headers).not.toHaveProperty('content-type')
  expect(notice.value).toBeUndefined()
})

// The first two rows get a reply and end in the branch of `upload` that shows its `msg`, where a
// missing one becomes `""`. The other two fail inside `sendFile`, which reports them through
// `tell`. The wording of a JSON error depends on the engine, so only the start of that toast is
// compared.
it.each([
  ['refused', { status: 0, msg: '太大' }, '获取图片上传失败1："太大"'],
  ['a yes without a path', { status: 1, data: {} }, '获取图片上传失败1：""'],
  [
    'no reply',
    new TypeError('offline'),
    '获取图片上传失败2：{"errMsg":"uploadFile:fail TypeError: offline"}',
  ],
  ['a page in place of a reply', '<!DOCTYPE html>', expect.stringContaining('获取图片上传失败2：')],
])('fails and says so: %s', async (_, body, toast) => {
  answer(body)
  await expect(uploadImgStart(picture)).rejects.toBeInstanceOf(StepEnded)
  expect(notice.value?.text).toEqual(toast)
})

it.each([
  ['tells of an upload that was given up', false, expect.stringContaining('TimeoutError')],
  ['tells nothing of one that the customer has called off', true, undefined],
])('%s', async (_, isCalledOff, toast) => {
  // Takes the place of the time limit's signal, so that the test decides when the time is up.
  const limit = new AbortController()
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(limit.signal)
  const fetched = vi.spyOn(globalThis, 'fetch').mockImplementation(
    (_, init) =>
      new Promise((_, fail) => {
        // Like the real fetch, this ends only when its own signal aborts, and with the same
        // AbortError in both rows. `sendFile` tells them apart by whether the limit has aborted
        // too, and then reports the limit's reason.
        init!.signal!.onabort = () => fail(new DOMException('', 'AbortError'))
      }),
  )
  // The expectation is attached before anything aborts, so that the rejection finds a handler.
  const outcome = expect(uploadImgStart(picture)).rejects.toBeInstanceOf(StepEnded)
  // `sendFile` awaits the file before it calls fetch. An abort before that call would come before
  // `onabort` is set, and the promise would never settle.
  await vi.waitFor(() => expect(fetched).toHaveBeenCalled())
  if (isCalledOff) notice.value!.stop!()
  else limit.abort(new DOMException('', 'TimeoutError'))
  await outcome
  expect(notice.value?.text).toEqual(toast)
})

it('fails and asks to log in anew when the login has expired', async () => {
  answer({ status: -1, msg: '' })
  saveData('userInfo', { token: 'old' })
  await expect(uploadImgStart(picture)).rejects.toBeInstanceOf(StepEnded)
  expect(notice.value).toBeUndefined()
  expect(modals.value[0].content).toBe('登录失效，请重新登录')
})

/** The server keeps each picture under its own name, but "blob:slow" only once it is let go. */
function keepPictures() {
  // Uploads in the order in which they finish, refused ones included.
  const uploaded: string[] = []
  let letGo!: () => void
  const released = new Promise<void>(resolve => (letGo = resolve))
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    // A call without `init` is `openPicture` reading a local URL. The content is the URL itself,
    // so the upload below can tell which picture it got.
    if (!init) return new Response(new Blob([String(url)], { type: 'image/png' }))
    const name = await ((init.body as FormData).get('file') as File).text()
    if (name === 'blob:slow') await released
    uploaded.push(name)
    // The count includes the present upload. After "blob:a", the first try of "blob:bad" makes two
    // and is refused, while its retry makes three and succeeds.
    const isBad = name === 'blob:bad' && uploaded.length < 3
    return Response.json(isBad ? { status: 0 } : { status: 1, data: { path1: `/${name}` } })
  })
  return { uploaded, letGo }
}

it('uploads only new pictures, in their order, and none of them twice', async () => {
  const { uploaded } = keepPictures()
  const pictures = [
    { shown: 'blob:a' },
    { shown: 'http://oss/old.png@!mini', stored: '/old.png' },
    { shown: 'blob:bad' },
  ]
  // Both calls get the same objects, because the path of "blob:a" is kept on its picture and
  // spares it the second upload.
  await expect(storePictures(pictures, 'run.create')).rejects.toBeInstanceOf(StepEnded)
  expect(await storePictures(pictures, 'run.create')).toEqual(['/blob:a', '/old.png', '/blob:bad'])
  expect(uploaded).toEqual(['blob:a', 'blob:bad', 'blob:bad'])
})

it('puts pictures that are uploaded together behind the kept ones, as they arrive', async () => {
  const { letGo } = keepPictures()
  const quick: Picture = { shown: 'blob:quick' }
  const pictures = [{ shown: 'blob:slow' }, quick, { shown: 'x', stored: '/old' }]
  const paths = storePicturesTogether(pictures, 'rider.evaluate')
  // Only once the quick picture has its path may the slow one go on, which fixes the order of
  // arrival against the order in the list.
  await vi.waitFor(() => expect(quick.stored).toBe('/blob:quick'))
  letGo()
  expect(await paths).toEqual(['/old', '/blob:quick', '/blob:slow'])
})

it('waits for an upload that is still running after another one failed', async () => {
  const { uploaded, letGo } = keepPictures()
  // The retry must pass this very object, since running uploads are found by the picture's
  // identity. An equal copy would be uploaded a second time.
  const slow = { shown: 'blob:slow' }
  const first = storePicturesTogether([slow, { shown: 'blob:bad' }], 'rider.evaluate')
  await expect(first).rejects.toBeInstanceOf(StepEnded)
  const again = storePicturesTogether([slow], 'rider.evaluate')
  letGo()
  expect(await again).toEqual(['/blob:slow'])
  expect(uploaded).toEqual(['blob:bad', 'blob:slow'])
})
