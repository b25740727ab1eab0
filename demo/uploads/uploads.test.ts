import { expect, it } from 'vitest'
import { callOperator } from '../caller'

it('keeps an uploaded picture and gives it back in any style', async () => {
  const { app, ask, signIn } = callOperator()
  const sent = {
    _name_: 'my.saveProfile',
    file: new File(['pixels'], 'a.png', { type: 'image/png' }),
  }
  expect((await ask('/upload_img/start', sent)).status).toBe(-1)
  const text = { ...sent, file: new File(['text'], 'a.txt', { type: 'text/plain' }) }
  expect((await ask('/upload_img/start', text, await signIn())).msg).toBe('只能上传图片')
  const sized = (megabytes: number) => {
    const pixels = new Uint8Array(megabytes * 1024 ** 2)
    return { ...sent, file: new File([pixels], 'a.png', { type: 'image/png' }) }
  }
  expect((await ask('/upload_img/start', sized(20), await signIn())).status).toBe(1)
  expect((await ask('/upload_img/start', sized(21), await signIn())).msg).toContain('不能超过')

  const { data } = await ask('/upload_img/start', sent, await signIn())
  const picture = await app.request(`/oss${data.path1}@!mini`)
  expect(picture.headers.get('content-type')).toBe('image/png')
  expect(await picture.text()).toBe('pixels')
})
