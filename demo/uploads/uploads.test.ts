/*
 * Uploads a picture to the operator and fetches it back under a style suffix, checks that visitors
 * and text files are refused, and pins the size limit between 20 and 21 megabytes.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { keep } from './records'

it('keeps an uploaded picture and gives it back in any style', async () => {
  const { app, ask, signIn } = callOperator()
  const sent = {
    _name_: 'my.saveProfile',
    file: new File(['pixels'], 'a.png', { type: 'image/png' }),
  }
  // Without a token the reply is -1, the status on which the app asks for a login.
  expect((await ask('/upload_img/start', sent)).status).toBe(-1)
  const text = { ...sent, file: new File(['text'], 'a.txt', { type: 'text/plain' }) }
  expect((await ask('/upload_img/start', text, await signIn())).msg).toBe('只能上传图片')

  const { data } = await ask('/upload_img/start', sent, await signIn())
  const picture = await app.request(`/oss${data.path1}@!mini`)
  expect(picture.headers.get('content-type')).toBe('image/png')
  expect(await picture.text()).toBe('pixels')
})

it('takes pictures as large as the forms allow', () => {
  const { operator } = callOperator()
  const picture = (megabytes: number) =>
    new File([new Uint8Array(megabytes * 1024 ** 2)], 'a.png', { type: 'image/png' })
  // Exactly 20 * 1024 ** 2 bytes still pass, so the limit includes its own value.
  expect(keep(operator, 'run.create', picture(20))).toMatch(/png$/)
  expect(() => keep(operator, 'run.create', picture(21))).toThrow()
})
