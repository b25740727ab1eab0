/*
 * Checks the two judgements on a profile: `profileFault` words what a form still lacks, and
 * `isLacking` tells whether to ask the customer at all. The rows override parts of a complete
 * profile, so the outcome follows from those changes and the needs passed along.
 */
import { expect, it } from 'vitest'
import { systemService } from '@/settings'
import { isLacking, profileFault } from './profile-fault'

const whole = { avatar: '/uploads/me.png', nickname: '小澜', gender: 2 }
/**
 * One need is a number and the other a string, as a `Code` may be either.
 */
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

// The needs are empty here, yet the missing avatar counts: without fields, both avatar and
// nickname are required.
it('names everything at once to a customer who sees no fields', () => {
  expect(profileFault({ ...whole, avatar: '' }, {}, false)).toBe('请选择头像和输入用户信息')
})

it.each([
  ['has told all', {}, false],
  ['has the picture that everybody has', { avatar_url: systemService.defaultAvatarUrl }, true],
  ['has no name', { nick_name: '' }, true],
  ['is called what the messenger calls everybody', { nick_name: '微信用户' }, true],
  ['has chosen no gender', { gender: '0' }, true],
])('asks a customer who %s, but only for what is needed', (_, changes, isAsked) => {
  const user = { avatar_url: '/uploads/me.png', nick_name: '小澜', gender: 2, ...changes }
  // The nickname need is added because `isLacking` asks for a name only when told to, while
  // `profileFault` always does.
  expect(isLacking(user, { ...all, openRequireNickname: 1 })).toBe(isAsked)
  expect(isLacking(user, {})).toBe(false)
})
