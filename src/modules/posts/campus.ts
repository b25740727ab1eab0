/*
 * Fills in the Board record for the campus board, which the form and the lists read instead of
 * asking which board they serve. Its tasks entry does more than supply tabs: when it is present,
 * written adds the start time, end time and reward to what is sent. The publishing entry makes the
 * form offer the type's tags_array and take over the tags of an earlier post.
 */
import * as api from '@/api/api-list'
import { asCustomer } from '@/common/action'
import { getData } from '@/common/fun'
import { route } from '@/common/route'
import { t } from '@/locales'
import type { Code } from '@/store/types'
import type { Board } from './board'
import { anyPosts, reading } from './requests'
import { statusObj, statusTabs, taskStatusObj } from './status'

/** For students, who also publish paid tasks. */
export const campus: Board = {
  name: 'campus',
  payment: 'campus-info',
  upload: 'campus.info.add',
  share: 'campus-service-detail',
  shareTitle: '校园帮详情',
  groupChat: 'campus-detail',

  publishing: {
    picture: '/fixed/buyer/campus/publish-btn.png',
    // A function, so that t runs when the aside is asked for. A plain object would fix both texts
    // when the module loads.
    aside: () => ({
      title: t('yiJieShiXiang'),
      note: t('kongXianZhiYu'),
      url: '/pagesCampusInfo/my-task-list',
    }),
    question: '是否提交该信息？',
    done: '提交成功',
    tags: 'tags_array',
    keepsTags: true,
  },
  rules: {
    // Read anew at each call, so later changes to the stored data are seen. The fallback gives
    // callers a list even when nothing has been stored yet.
    barred: () => getData('campusBlackList') || [],
    profile: () => getData('campusSetting') || {},
  },

  refused: 15,
  ownTabs: statusTabs(statusObj, [20, 0, 10]),
  tasks: { ownTabs: statusTabs(taskStatusObj, [10, 20, 25, 30, 100, 101, 102]) },

  cardItems: ['reward_money', 'date_range', 'title', 'contents', 'image'],
  namesPictures: false,
  showsPerson: true,
  opensEnterprise: false,
  hasWideCards: true,
  searchShowsTalk: false,

  // Ignores the post that the convenience board puts into its title.
  detailTitle: () => '详情',
  statusStands: 'above',
  // Depends on ownership alone and skips the post, so its status has no say: one's own post gives
  // false, anyone else's true.
  mayCallWhen: (_, isOwn) => !isOwn,

  tabFields: { limit: 10 },
  getTypeList: api.campusInfoGetTypeList,
  getType: api.campusInfoGetType,
  add: api.campusInfoAdd,
  hotKeys: api.campusInfoHotKeys,
  ...reading({
    all: api.campusInfoAll,
    search: api.campusInfoSearch,
    collectList: api.campusInfoCollectList,
    myList: api.campusInfoMyList,
    detail: api.campusInfoDetail,
  }),
  collect: api.campusInfoCollect,
  // The flag decides both the request and the key: tasks go by id, sent as _id, other posts by
  // long_id.
  cancel: ({ is_task, id, long_id }) =>
    is_task ? api.campusInfoTaskCancel({ _id: id }) : api.campusInfoCancel({ long_id }),
  setDown: long_id => api.campusInfoSetDown({ long_id }),
  remove: api.campusInfoRemove,
  zan: api.campusInfoZan,
  comment: api.campusInfoComment,
  commentDelete: api.campusInfoCommentDelete,
  faceComment: api.campusInfoFaceComment,

  routes: {
    home: () => route('/pages/tabbar/campus-index', {}),
    detail: long_id => route('/pagesCampusInfo/service-order-detail', { long_id }),
    form: (id, long_id) => route('/pagesCampusInfo/submit-forms', { id, long_id }),
    ofType: (id, title) => route('/pagesCampusInfo/all-list', { id, title }),
    search: placeholder => route('/pagesCampusInfo/service-search', { placeholder }),
    collections: () => route('/pagesCampusInfo/collect-list', {}),
    published: () => route('/pagesCampusInfo/order-center', {}),
    // Passes is_task on to the page, which the convenience board's route leaves out.
    mine: (id, is_task) => route('/pagesCampusInfo/service-order-list', { id, is_task }),
  },
}

/** The tasks that the customer has taken. */
export const myTakeList = asCustomer(async (page: number, task_status: Code) =>
  anyPosts(await api.campusInfoMyTakeList({ page, task_status })),
)
