/*
 * Turns a post as the server sent it into the complete `Post` that the screens use. `readPost`
 * converts the codes, flags and lists and hands each row of `contents` to `readContent`, which
 * puts the value into text, pictures or contact. The helpers at the end search the finished
 * `contents`, so they need a post that has been through `readPost`.
 */
import { code, isOne, parseJson, storedTexts } from '@/common/values'
import { isRecord } from '@/platform/shape'
import { recordsIn, textOf } from './parts'
import type { Contact, Post, PostContent, SentContent, SentPost } from './records'

/**
 * Without a readable `value` the result is undefined, so `isBlank` counts the item as empty.
 */
function readContact(value: unknown): Contact | undefined {
  const contact = parseJson<unknown>(value, undefined)
  if (!isRecord(contact) || !textOf(contact.value)) return
  const isWx = contact.phone_is_wx_num
  return {
    value: textOf(contact.value),
    phone_is_wx_num: isWx === true || isWx === 'true' || isOne(isWx),
  }
}

function readContent({ form_id, key, value, form, assembly }: SentContent): PostContent {
  // Either the item's key or its form kind is enough: an item with the key `image` is read as
  // pictures even if `assembly` is null.
  const is = (kind: string) => key === kind || assembly?.type === kind
  const isPictures = is('image')
  const isContact = is('connect_input')
  return {
    form_id,
    key,
    label: textOf(form?.label_name),
    type: textOf(assembly?.type),
    isTitle: assembly?.form_name === 'title',
    text: isPictures || isContact ? '' : textOf(value),
    pictures: isPictures ? storedTexts(value) : [],
    contact: isContact ? readContact(value) : undefined,
  }
}

/** Posts are written by strangers with many kinds of forms, so a part that can't be read is empty. */
export function readPost(sent: unknown): Post {
  // Anything but a record becomes an empty object, so null can't break the reads below. The cast
  // checks nothing: fields that are only spread, such as `user_name`, stay as they were sent.
  const post = (isRecord(sent) ? sent : {}) as unknown as SentPost
  return {
    ...post,
    status: code(post.status),
    task_status: code(post.task_status),
    refund_status: Number(post.refund_status) || 0,
    is_anonymous: isOne(post.is_anonymous),
    is_top: isOne(post.is_top),
    is_task: isOne(post.is_task),
    typeName: textOf(post.type?.name),
    member: isRecord(post.member) ? post.member : {},
    company: isRecord(post.company) && post.company.id ? post.company : undefined,
    tags: storedTexts(post.tags),
    contents: recordsIn<SentContent>(post.contents).map(readContent),
    zans: recordsIn(post.zans),
    comments: recordsIn(post.comments),
    faceComments: recordsIn(post.faceComments),
    refunds: recordsIn(post.refunds),
  }
}

/** Whether the customer left the item empty. Such an item is not shown. */
export const isBlank = ({ text, pictures, contact }: PostContent) =>
  !text && !pictures.length && !contact

/** The phone number or the messenger account that the publisher left. */
export const contactOf = (post: Post) =>
  post.contents.find(({ contact }) => contact)?.contact?.value ?? ''

/**
 * The first item marked as the title decides, even if its text is empty.
 */
export const titleOf = (post: Post) => post.contents.find(({ isTitle }) => isTitle)?.text ?? ''
