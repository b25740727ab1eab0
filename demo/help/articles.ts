/*
 * Holds the help articles by category and builds their HTML from a few small helpers. The texts on
 * delivery fees take their figures from the fee rules, so they follow a change there. All of it is
 * built once, when the module loads: the helpers must therefore stand above the categories, and
 * the categories above the two lists derived from them. Those lists hold the same article objects
 * as the categories.
 */
import { NIGHT, runnerRules } from '../orders/fee-rules'

interface Article {
  /**
   * Must be unique across the categories, because the recommended articles are looked up by id and
   * the first match wins.
   */
  id: number
  title: string
  /**
   * HTML that can contain the placeholder "{host}", which has to be filled in before the pictures
   * and videos can load.
   */
  content: string
  /** 0: shown. */
  status: number
}

/**
 * Wraps each line in its own paragraph: p('a', 'b') gives two paragraphs on two lines. The text
 * isn't escaped, which is why articles can use tags such as b inside a line; a literal angle
 * bracket or ampersand has to be written as an entity.
 */
const p = (...lines: string[]) => lines.map(line => `<p>${line}</p>`).join('\n')

/** Headings with their paragraphs, as the operator's editor writes them. */
const sections = (...list: [heading: string, ...lines: string[]][]) =>
  list.map(([heading, ...lines]) => `<h3>${heading}</h3>\n${p(...lines)}`).join('\n')

/** "{host}" stands for the operator's picture host. */
const picture = (name: string) => `<p><img src="{host}/guides/${name}.png" alt=""></p>`
/**
 * The address is both the link's target and its visible text, so "{host}" occurs twice and a
 * replacement has to cover both places.
 */
const video = (name: string) => {
  const address = `{host}/videos/${name}.mp4`
  return `<p><a href="${address}">${address}</a></p>`
}

/**
 * Articles are shown unless a status is passed. Among those below, only 104 passes one, the value
 * 1.
 */
const article = (id: number, title: string, content: string, status = 0): Article => ({
  id,
  title,
  content,
  status,
})

/**
 * Ids follow the categories by hundreds: 301 is the first article of the third category. Content
 * is either a single p or sections call, or an array of pieces joined by line breaks when text,
 * pictures and headings are mixed.
 */
export const categories = [
  {
    name: '点餐支付',
    icon: 'cuIcon-shop',
    expand: 1,
    items: [
      article(
        101,
        '怎么点一份外卖',
        [
          p('第一次用云澜生活？三步就能点好。'),
          '<h3>第一步：选一家店</h3>',
          p('首页按距离列出能送到您那里的店铺，也可以在上方搜索店名或菜名。'),
          picture('choose-shop'),
          '<h3>第二步：把菜加入购物车</h3>',
          p('点“+”加菜。有规格的菜会先请您选大小和口味。选好后点“去结算”。'),
          picture('fill-cart'),
          '<h3>第三步：核对并付款</h3>',
          p(
            '看清收货地址、送达时间和合计金额，再点“立即支付”。',
            '付款后，您可以在“订单”里看到商家和骑手的进度。',
          ),
          picture('place-order'),
        ].join('\n'),
      ),
      article(
        102,
        '优惠券怎么用',
        [
          p('结算时，我们会自动为您选上最划算的一张。想换一张，点“优惠券”这一行再选。'),
          picture('choose-coupon'),
          sections(
            [
              '为什么有的券不能用',
              '没有达到使用门槛：门槛按商品金额计算，不含配送费和打包费。',
              '不在使用范围：店铺券只能在发券的店铺使用。',
              '已过有效期：过期的券无法恢复。',
            ],
            [
              '订单取消了，券会退吗',
              '没有付款就取消，或者全额退款的订单，券会退回您的账户，有效期不变。',
            ],
          ),
        ].join('\n'),
      ),
      article(
        103,
        '付了款，订单却显示“待支付”',
        p(
          '支付结果偶尔会晚到一两分钟。请先在订单页下拉刷新。',
          '5分钟后仍显示“待支付”，请不要重复付款，把支付凭证发给<b>在线客服</b>，我们会马上核对。',
          '没有成功的付款，款项会在24小时内原路退回。',
        ),
      ),
      article(104, '五一期间的营业安排', p('五一期间，平台照常接单。'), 1),
    ],
  },
  {
    name: '配送',
    icon: 'cuIcon-deliver',
    expand: 0,
    items: [
      article(
        201,
        '配送费是怎么算的',
        [
          p('由平台骑手配送的订单，配送费这样计算：'),
          p(...runnerRules().map((rule, i) => `${i + 1}. ${rule}。`)),
          p('结算页的配送费右边有“明细”，点开就能看到这一单的每一项费用。'),
          p('由商家自己配送的订单，配送费以店铺公布的为准。'),
        ].join('\n'),
      ),
      article(
        202,
        '下单后怎样修改收货地址',
        p(
          '刚付款时，订单页的配送信息旁边有“修改配送信息”，点开就能改地址、姓名和电话。',
          '按钮消失后，请打电话给骑手或商家商量。新地址较远时，骑手可能无法送达。',
        ),
      ),
      article(
        203,
        '超过预计时间还没有送到',
        p(
          '用餐高峰和雨雪天气，送达会慢一些。您可以在订单页看到骑手的位置，也可以直接打电话给骑手。',
          '超过预计时间30分钟仍未送达，请联系客服，我们会替您催单，或者为您办理退款。',
        ),
      ),
      article(
        204,
        '夜里也能点外卖吗',
        p(
          `可以。首页会优先显示正在营业的店铺。${NIGHT.start_at}至次日${NIGHT.end_at}的订单，配送费加${NIGHT.price}元，全部付给夜班骑手。`,
        ),
      ),
    ],
  },
  {
    name: '退款售后',
    icon: 'cuIcon-service',
    expand: 0,
    items: [
      article(
        301,
        '怎样申请退款',
        [
          p('在订单页点“申请退款”，选好原因、写明情况，再提交就可以了。看一遍演示：'),
          video('refund'),
          sections(
            ['商家还没有接单', '提交后订单立即取消，款项原路退回。'],
            [
              '商家已经接单',
              '退款需要商家同意。商家通常会在几分钟内答复，结果会显示在订单页。',
              '餐品有异物、变质或与描述严重不符的，请在送达后24小时内申请。',
            ],
            [
              '商家拒绝了怎么办',
              '您可以补充说明后再次申请，也可以请客服介入，我们会在24小时内给出处理结果。',
            ],
          ),
        ].join('\n'),
      ),
      article(
        302,
        '退款多久到账',
        p(
          '微信支付：退回零钱的即时到账，退回银行卡的需要1至3个工作日。',
          '支付宝：退回余额的即时到账，退回银行卡的需要1至3个工作日。',
          '储值卡：即时退回储值卡。',
        ),
      ),
      article(
        303,
        '餐品少送、送错或撒漏了',
        p(
          '请先拍一张照片，再到订单页申请退款，写明少了什么或哪里不对。需要时，客服会请您提供照片。',
          '少送的餐品退还对应的金额；送错或严重撒漏的，可以要求重送或者全额退款。',
        ),
      ),
    ],
  },
  {
    name: '跑腿代办',
    icon: 'cuIcon-time',
    expand: 0,
    items: [
      article(
        401,
        '跑腿能帮我做什么',
        sections(
          ['帮买', '买药、买菜、买烟酒以外的日用品。商品费用凭小票结算。'],
          ['帮送、帮取', '送文件、取快递、把落在家里的钥匙送到公司。'],
          ['帮办', '排队、挂号、打印资料。'],
        ),
      ),
      article(
        402,
        '哪些东西不能送',
        p(
          '法律禁止运送的物品，如易燃易爆品、管制刀具。',
          '现金、首饰等贵重物品，以及身份证、护照等证件原件。',
          '活的动物，以及超过20公斤或放不进餐箱的物品。',
        ),
      ),
    ],
  },
  {
    name: '账号安全',
    icon: 'cuIcon-safe',
    expand: 0,
    items: [
      article(
        501,
        '接到自称客服的电话，要我转账',
        p(
          '<b>请马上挂断。</b>云澜生活的客服不会要您转账，不会问您验证码，也不会请您下载别的应用。',
          '如果已经转账，请立即拨打110报警，并联系银行止付。',
        ),
      ),
      article(
        502,
        '换了手机号，怎样登录原来的账号',
        p(
          '用微信登录的，换号后照常登录，再到“个人信息”里更换手机号。',
          '用手机号登录的，请联系在线客服，核对最近的订单后为您更换。',
        ),
      ),
      article(
        503,
        '怎样注销账号',
        p(
          '在“设置”里点“账号注销”。注销前，请先用完优惠券和储值金额，并等所有订单完成。',
          '注销后，您的资料会被删除，无法恢复。',
        ),
      ),
    ],
  },
]

/**
 * Keeps the order of the categories and also includes articles that aren't shown, such as 104, so
 * code that lists them has to look at the status itself. Changing an article here changes it in
 * its category as well.
 */
export const articles = categories.flatMap(({ items }) => items)

/**
 * The order here is the order of the result, so 301 on refunds comes first although it stands in a
 * later category.
 */
const RECOMMENDED = [301, 101, 201]
/**
 * The exclamation mark only silences the compiler. If an id above no longer had an article, the
 * list would contain undefined without any error at this point, so removing an article means
 * checking these ids too.
 */
export const recommended = RECOMMENDED.map(id => articles.find(article => article.id === id)!)
