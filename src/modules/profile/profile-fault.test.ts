import { expect, it } from 'vitest'
import { systemService } from '@/settings'
import { profileFault } from './profile-fault'

const whole = { avatar: '/uploads/me.png', nickname: '小澜', gender: 2 }
const all = { openRequireAvatar: 1, openRequireGender: '1' }

it.each([
  ['whole', {}, all, ''],
  ['without a picture', { avatar: '' }, all, '请上传头像'],
  [
    'with the picture that everybody has',
    { avatar: systemService.defaultAvatarUrl },
    all,
    '请上传头像',
  ],
  ['without a name', { nickname: '' }, {}, '请输入昵称'],
  ['without a gender', { gender: 0 }, all, '请选择性别'],
  ['of which little is asked', { avatar: '', gender: 0 }, {}, ''],
])('a profile %s', (_, changes, needs, fault) => {
  expect(profileFault({ ...whole, ...changes }, needs)).toBe(fault)
})

it('names everything at once to a customer who sees no fields', () => {
  expect(profileFault({ ...whole, avatar: '' }, {}, false)).toBe('请选择头像和输入用户信息')
})
