import { isOne, same } from '@/common/values'
import type { Code, UserInfo } from '@/store/types'
import { hasAvatar } from './avatar'
import { hasNickname } from './nickname'

/** The profile fields that the campus board requires before posting. */
export interface ProfileNeeds {
  openRequireAvatar?: Code
  openRequireNickname?: Code
  openRequireGender?: Code
}

declare module '@/platform/storage' {
  interface Stored {
    campusSetting: ProfileNeeds
  }
}

/** Whether a customer should be asked for more. */
export const isLacking = (
  { avatar_url, nick_name, gender }: Partial<UserInfo>,
  { openRequireAvatar, openRequireNickname, openRequireGender }: ProfileNeeds,
) =>
  (isOne(openRequireAvatar) && !hasAvatar(avatar_url)) ||
  (isOne(openRequireNickname) && !hasNickname(nick_name)) ||
  (isOne(openRequireGender) && same(gender, 0))

export interface Profile {
  avatar: string
  nickname: string
  /** 0: none chosen. */
  gender: Code
}

/**
 * The message for the first missing part of a profile. A form without input fields gets one general
 * message.
 */
export function profileFault(
  { avatar, nickname, gender }: Profile,
  { openRequireAvatar, openRequireGender }: ProfileNeeds,
  hasFields = true,
) {
  if (!hasFields) return avatar && nickname ? '' : '请选择头像和输入用户信息'
  if (isOne(openRequireAvatar) && !hasAvatar(avatar)) return '请上传头像'
  if (!nickname) return '请输入昵称'
  if (isOne(openRequireGender) && !Number(gender)) return '请选择性别'
  return ''
}
