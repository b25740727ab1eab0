/*
 * Maps the request paths of both boards to their handlers. `board` builds the same set of
 * endpoints for either board, with its name bound into the handlers, and the exported object adds
 * the two index pages and the paths that exist for the campus board alone. Changes of status made
 * here are checked against the current status first, because review and tasks change the same
 * stored posts.
 */
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { visitor } from '../users/records'
import { all, collected, mine, own, postNamed, postWithLongId, taken } from './lists'
import { add, barred } from './publishing'
import { posts } from './records'
import { shown, typeShown } from './shown'
import { stickerAddress, stickers } from './stickers'
import { collect, comment, commentDelete, faceComment, getFaceComments, zan } from './talk'
import { answerRefund, taskCancel, taskComplete, taskTake } from './tasks'
import { typeOf, types, type Board } from './types'

function typeList(board: Board, call: Call) {
  // Somebody not signed in has no uid, which matches no post, so `has` is false for every type.
  const uid = visitor(call)?.uid
  const has = (id: number) =>
    posts(call.operator).some(post => post.uid === uid && post.type.id === id && !post.isRemoved)
  // `has_published` is added only when the app sends `filter_no_publish` as '1'; spreading false
  // adds nothing.
  return types
    .filter(type => type.board === board)
    .map(type => ({
      ...typeShown(type),
      ...(call.fields.filter_no_publish === '1' && { has_published: has(type.id) ? 1 : 0 }),
    }))
}

function detail(board: Board, call: Call) {
  const post = postWithLongId(board, call)
  // Counted before `shown`, so the answer includes this very visit.
  post.visits++
  return shown(call, post)
}

/** A post may be changed in certain states only. */
function change(call: Call, post: Parameters<typeof own>[1], from: number[], to: number) {
  // `from` guards against a stale screen: a post under review at 10 may be cancelled, but once
  // approved at 20 it must be taken down instead.
  if (!from.includes(own(call, post).status)) refuse('状态已经变化，请刷新后再试')
  post.status = to
  return []
}

function remove(board: Board, call: Call) {
  const post = own(call, postNamed(board, call, call.fields._id))
  // A published post has to pass through `setDown`, which sets 60, before it can go.
  if (post.status !== 60 && post.status !== 70) refuse('请先下架')
  // The post is only marked, since new ids are derived from the length of the list and a shorter
  // list would give out an id twice.
  post.isRemoved = true
  return []
}

const hotWords = { social: ['两室', '自行车', '小猫'], campus: ['快递', '考研', '吉他'] }

const board = (path: string, name: Board): Endpoints => ({
  [`${path}/getTypeList`]: call => typeList(name, call),
  [`${path}/getType`]: ({ fields }) =>
    typeShown(typeOf(name, fields.type_id) ?? refuse('发布类型不存在')),
  [`${path}/all`]: call => all(name, call),
  // Search shares the handler of `all`, which gets the whole call.
  [`${path}/search`]: call => all(name, call),
  [`${path}/hotKeys`]: () => ({ hot_keys: hotWords[name] }),
  [`${path}/myList`]: call => mine(name, call),
  [`${path}/collectList`]: call => collected(name, call),
  [`${path}/detail`]: call => detail(name, call),
  [`${path}/add`]: call => add(name, call),
  // Cancelling at 10 also stops the pending review, which acts only on a post that still has
  // status 10.
  [`${path}/cancel`]: call => change(call, postWithLongId(name, call), [0, 10], 50),
  [`${path}/setDown`]: call => change(call, postWithLongId(name, call), [20], 60),
  [`${path}/remove`]: call => remove(name, call),
  [`${path}/collect`]: call => collect(name, call),
  [`${path}/zan`]: call => zan(name, call),
  [`${path}/comment`]: call => comment(name, call),
  [`${path}/commentDelete`]: call => commentDelete(name, call),
})

const banner = (name: string, link = '') => ({ image: `/banners/${name}-strip.png`, link })

/**
 * The spreads come first, so a path written out below would win over the same path from `board`.
 */
export default {
  ...board('/social_info', 'social'),
  ...board('/campusInfo', 'campus'),

  '/social_info/index': () => ({
    notice: '发布前请核实信息，谨防以任何理由先收押金的骗局。',
    placeholder: '找房子、找闲置、找师傅',
    top_banner: '',
    banner_images: [],
    banner_images_new: [
      banner('flea-market', 'page:/pagesSocialInfo/all-list/all-list?id=12&title=二手闲置'),
      banner('handymen'),
    ],
  }),

  '/campusInfo/index': ({ origin }) => ({
    setting: {
      name: '云澜大学城',
      icon: '/avatars/school.png',
      description: '同学之间，搭把手',
      placeholder: '搜索帮忙、好物和故事',
      notice: '接单前请先完成身份认证，报酬在任务确认后到账。',
      top_banner: '',
      zone_type_rows: 2,
      zone_type_cols: 5,
      open_require_avatar: 0,
      open_require_nickname: 1,
      open_require_gender: 0,
      open_task_auth: 1,
      withdraw_tips: '提现一般在 1 到 3 个工作日内到账。',
    },
    face_list: stickers.map(name => stickerAddress(origin, name)),
    black_list: barred.map(uid => ({ uid })),
    banner_images: [
      banner('textbooks', 'page:/pagesCampusInfo/all-list?id=33&title=二手书'),
      banner('my-clubs', 'page:/pagesClub/my-club-manage'),
      banner('lost-and-found'),
    ],
    banner_images_new: [],
  }),

  '/campusInfo/myTakeList': taken,
  '/campusInfo/faceComment': faceComment,
  '/campusInfo/getFaceComments': getFaceComments,
  '/campusInfo/taskTake': taskTake,
  '/campusInfo/taskComplete': taskComplete,
  '/campusInfo/taskCancel': taskCancel,
  '/campusInfo/taskRefundAccept': answerRefund(true),
  '/campusInfo/taskRefundDenied': answerRefund(false),
} satisfies Endpoints
