/*
 * Follows the messenger login and the phone codes through the operator's requests, including the
 * refusals on the way. Grants come straight from the messenger's functions, as the app would
 * receive them.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { allowLogin, allowPhone } from './messenger'

const person = { openid: 'oTest', nick_name: '测试', avatar_url: '' }

it('signs a person in by the messenger, with the phone proved before on the same device', async () => {
  const { ask, operator } = callOperator()
  const json = JSON.stringify(allowLogin(operator, person))
  const phone = '13900001111'

  // This access token was never granted, so personIn finds nobody.
  expect((await ask('/login/app', { json: '{"authResult":{"access_token":"x"}}' })).status).toBe(0)
  // The code is right, but no send step has asked for one for this number yet.
  expect((await ask('/customer2/smsLogin', { _: 'login', phone, code: '123456' })).status).toBe(0)
  await ask('/customer2/smsLogin', { _: 'send', phone })
  expect((await ask('/customer2/smsLogin', { _: 'login', phone, code: '654321' })).status).toBe(0)
  const proved = await ask('/customer2/smsLogin', { _: 'login', phone, code: '123456' })
  expect(proved.data.relate_code).toBeTruthy()

  const first = await ask('/login/app', { json })
  expect(first.data).toMatchObject({
    openid: 'oTest',
    mobile: phone,
    mobile_verify: 1,
    is_first: 0,
  })
  // Reading a login grant doesn't remove it, so the same json works again and the openid leads to
  // the same uid.
  const second = await ask('/login/app', { json })
  expect(second.data.uid).toBe(first.data.uid)
})

it('takes a phone number from the messenger once', async () => {
  const { ask, operator, signIn } = callOperator()
  const code = allowPhone(operator, '13900002222')
  const me = await signIn()
  expect((await ask('/my/verifyPhone', { code }, me)).data.mobile).toBe('13900002222')
  // takePhone deletes the code with its first use, so the repeat is refused.
  expect((await ask('/my/verifyPhone', { code }, me)).status).toBe(0)
})
