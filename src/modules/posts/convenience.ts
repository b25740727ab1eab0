/*
 * Fills in the Board record for the convenience board, with the same requests and routes as its
 * campus counterpart but other rules. It has no tasks entry, so written leaves the times and the
 * reward out of what is sent. Tags come from the type's tags_text, and those of an earlier post
 * aren't marked again, though a kept draft's are.
 */
import * as api from '@/api/api-list'
import { route } from '@/common/route'
import type { Board } from './board'
import { reading } from './requests'
import { statusObj, statusTabs } from './status'

/** For towns: what neighbours offer and look for. */
export const convenience: Board = {
  name: 'convenience',
  payment: 'social-info',
  upload: 'social.info.add',
  share: 'social-service-detail',
  shareTitle: '便民详情',
  groupChat: 'social-detail',

  publishing: {
    picture: '/fixed/buyer/socialInfo/publish-btn.png',
    // Has to be a function, because it uses convenience itself: read while the record is still
    // being built, the constant would throw.
    aside: () => ({
      title: '我收藏的',
      note: '收藏美好，一触即到',
      url: convenience.routes.collections(),
    }),
    question: '是否发布该信息？',
    done: '发布成功',
    tags: 'tags_text',
    keepsTags: false,
  },

  refused: 30,
  ownTabs: [
    { title: '展示中', status: 20 },
    ...statusTabs(statusObj, [0, 10]),
    { title: '其他', status: '30,40,50,60,70' },
  ],

  cardItems: ['title', 'contents', 'image'],
  namesPictures: true,
  showsPerson: false,
  opensEnterprise: true,
  hasWideCards: false,
  searchShowsTalk: true,

  // The post may be absent, for instance before it has loaded. An id of 12 gives 详情页面（12）, while
  // no post or an id of 0 gives the bare title.
  detailTitle: post => (post?.id ? `详情页面（${post.id}）` : '详情页面'),
  statusStands: 'below',
  // Compares with the number 20, which works because readPost turns a status of '20' into 20.
  // Ownership isn't looked at.
  mayCallWhen: ({ status }) => status === 20,

  tabFields: {},
  getTypeList: api.socialInfoGetTypeList,
  getType: api.socialInfoGetType,
  add: api.socialInfoAdd,
  hotKeys: api.socialInfoHotKeys,
  ...reading({
    all: api.socialInfoAll,
    search: api.socialInfoSearch,
    collectList: api.socialInfoCollectList,
    myList: api.socialInfoMyList,
    detail: api.socialInfoDetail,
  }),
  collect: api.socialInfoCollect,
  cancel: ({ long_id }) => api.socialInfoCancel({ long_id }),
  setDown: long_id => api.socialInfoSetDown({ long_id, kind: '' }),
  remove: api.socialInfoRemove,
  zan: api.socialInfoZan,
  comment: api.socialInfoComment,
  commentDelete: api.socialInfoCommentDelete,

  routes: {
    home: () => route('/pages/tabbar/social-index', {}),
    detail: long_id =>
      route('/pagesSocialInfo/service-order-detail/service-order-detail', { long_id }),
    form: (id, long_id) => route('/pagesSocialInfo/submit-forms/submit-forms', { id, long_id }),
    ofType: (id, title) => route('/pagesSocialInfo/all-list/all-list', { id, title }),
    search: placeholder => route('/pagesSocialInfo/service-search/service-search', { placeholder }),
    collections: () => route('/pagesSocialInfo/collect-list/collect-list', {}),
    published: () => route('/pagesSocialInfo/order-center/order-center', {}),
    // Takes the type alone; an is_task given by a caller that serves both boards is dropped.
    mine: id => route('/pagesSocialInfo/service-order-list/service-order-list', { id }),
  },
}
