import type { ApiReply } from '@/api/replies'
import type { Fields } from '@/api/signJiami'
import type { Url } from '@/common/route'
import type { Code } from '@/store/types'
import type { ShareKind } from '../handleSharePath'
import type { ProfileNeeds } from '../profile'
import type { Post } from './records'
import type { BoardReplies } from './replies'
import type { PostRequests } from './requests'
import type { StatusTab } from './status'

type Ask<Name extends keyof BoardReplies> = (
  fields?: Fields,
) => Promise<ApiReply<BoardReplies[Name]>>

/**
 * A board of posts. It says how posts are published, shown and asked for, so that a further board needs
 * a further record and no second set of screens.
 */
export interface Board extends PostRequests {
  /** Tells its posts and drafts from those of another board. */
  name: 'campus' | 'convenience'
  payment: 'social-info' | 'campus-info'
  /** What the pictures of its posts are uploaded for. */
  upload: string
  share: ShareKind
  /** The title under which a post without one is shared. */
  shareTitle: string
  /** The operator switches the card of the group chat on for each board. */
  groupChat: string

  publishing: {
    /** The picture of the button that floats over the board. */
    picture: string
    /** Where the button leads besides the types and the customer's own posts. */
    aside: () => { title: string; note: string; url: Url }
    question: string
    done: string
    /** Where a type lists its tags. */
    tags: 'tags_text' | 'tags_array'
    /** A post that is published again has its earlier tags. */
    keepsTags: boolean
  }
  /** The operator's rules for publishers, as the board's tab has stored them. */
  rules?: {
    barred: () => { uid: Code }[]
    /** What a profile should tell. */
    profile: () => ProfileNeeds
  }

  /** The status of a post that has failed its review. */
  refused: number
  /** The tabs above the customer's own posts. */
  ownTabs: StatusTab[]
  /** Posts can be paid tasks, which somebody else takes. These are the tabs for how far they have come. */
  tasks?: { ownTabs: StatusTab[] }

  /** The items that a card shows of a post. */
  cardItems: string[]
  /** A card names its pictures as it names the other items. */
  namesPictures: boolean
  /** Publishers are shown as persons: with their gender, and with a face even if nobody knows them. */
  showsPerson: boolean
  /** On a card, the mark of an enterprise leads to it. */
  opensEnterprise: boolean
  /** On the board's tab, the cards reach from edge to edge. */
  hasWideCards: boolean
  /** The posts that a search finds come with their likes and comments. */
  searchShowsTalk: boolean

  /** The title of a post's own screen, also while the post is loading. */
  detailTitle: (post?: Post) => string
  /** Where publishers read how their post is getting on: in a card above it, or in the bar below. */
  statusStands: 'above' | 'below'
  /** Whether viewers can call the publisher, if the post says how. */
  mayCallWhen: (post: Post, isOwn: boolean) => boolean

  /** Sent along by the board's tab. */
  tabFields: { limit?: number }
  getTypeList: Ask<'getTypeList'>
  getType: Ask<'getType'>
  add: Ask<'add'>
  hotKeys: Ask<'hotKeys'>
  collect: Ask<'collect'>
  cancel: (post: Post) => Promise<ApiReply>
  setDown: (long_id: Code) => Promise<ApiReply>
  remove: (fields: Fields) => Promise<ApiReply>
  zan: Ask<'zan'>
  comment: Ask<'comment'>
  commentDelete: Ask<'commentDelete'>
  /** Sends a sticker as a comment, which not every board has. */
  faceComment?: Ask<'comment'>

  routes: {
    home: () => Url
    detail: (long_id: Code) => Url
    /** With an earlier post, the form starts from it. */
    form: (id: Code, long_id?: Code) => Url
    ofType: (id: Code, title: string) => Url
    search: (placeholder?: string) => Url
    collections: () => Url
    published: () => Url
    /** The customer's own posts of a type. */
    mine: (id: Code, is_task?: Code) => Url
  }
}
