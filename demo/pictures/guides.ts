/*
 * Draws help pictures of a phone screen on which a finger points at what to tap. The guide
 * function looks up a screen by name and calls it, and a name it can't find gets the choose-shop
 * screen. A screen passes its parts to phone, which paints the backdrop, the casing and the title
 * first and then the parts in the order given. That is why tapped comes last in the screens: its
 * frame and finger must lie over the rest. Positions count from the corner of the whole 690 by 440
 * picture, not from the phone.
 */
import { circle, emoji, rect, svg, text } from './svg'
import { colours } from './fixed/parts'

/**
 * Colours the phone's casing as well as the text, so a change here shows in both.
 */
const INK = '#3a3a3c'
const FAINT = '#a0a0a6'

/**
 * The side edges of the phone's screen, 440 apart. Their middle is 345, which phone uses as a
 * plain number for the title, and some screens place buttons by plain numbers too, so moving the
 * edges means moving those as well.
 */
const [LEFT, RIGHT] = [125, 565]

/**
 * Callers give x as an offset from LEFT. A card's text starts at LEFT + 116, which clears the
 * picture that ends at LEFT + 100.
 */
const left = (words: string, x: number, y: number, size = 22, colour = INK) =>
  text(words, x, y, size, colour, '')
/**
 * Values end at 537, 12 inside the card's edge at 549, and grow to the left, so a long one can run
 * into its label. When form passes an undefined colour, the default ink applies.
 */
const right = (words: string, y: number, colour = INK) =>
  text(words, RIGHT - 28, y, 22, colour, 'text-anchor="end"')

/**
 * The radius of 26 is half the height, which makes the ends round. A screen that marks a button
 * must give tapped the same x, y and width and a height of 52.
 */
const button = (words: string, x: number, y: number, width: number) =>
  rect(x, y, width, 52, colours.orange, 26) + text(words, x + width / 2, y + 34, 22, '#fff')

/** A shop or a dish on a card, with its picture on the left. */
const card = (y: number, icon: string, name: string, detail: string) =>
  rect(LEFT + 16, y, RIGHT - LEFT - 32, 96, '#fff', 14) +
  rect(LEFT + 28, y + 12, 72, 72, '#fff3e9', 12) +
  emoji(icon, LEFT + 64, y + 48, 54) +
  left(name, LEFT + 116, y + 42) +
  left(detail, LEFT + 116, y + 74, 18, FAINT)

/** Lines of a form: a label and its value. */
const form = (y: number, ...lines: [label: string, value: string, colour?: string][]) =>
  rect(LEFT + 16, y, RIGHT - LEFT - 32, lines.length * 66, '#fff', 14) +
  lines
    .map(
      ([label, value, colour], i) =>
        left(label, LEFT + 36, y + 41 + i * 66) + right(value, y + 41 + i * 66, colour),
    )
    .join('')

/** Frames what the customer is to tap, with a finger at its lower edge. */
const tapped = (x: number, y: number, width: number, height: number, r = height / 2) =>
  rect(x - 6, y - 6, width + 12, height + 12, 'none', r + 6).replace(
    '/>',
    ` stroke="${colours.red}" stroke-width="5"/>`,
  ) + emoji('backhand-index-pointing-up', x + width * 0.8, y + height + 32, 72)

/** The upper part of a phone that shows a screen of the app. */
const phone = (title: string, ...inside: string[]) =>
  svg(
    690,
    440,
    rect(0, 0, 690, 440, '#ffe9d6') +
      circle(80, 380, 130, '#ffdcbd') +
      circle(640, 60, 90, '#ffdcbd') +
      rect(LEFT - 10, 26, RIGHT - LEFT + 20, 460, INK, 42) +
      rect(LEFT, 36, RIGHT - LEFT, 460, '#f6f6f7', 34) +
      text(title, 345, 80, 26, INK) +
      inside.join(''),
  )

/**
 * The choose-shop entry must stay, since guide calls it without a check when a name fails. The
 * sums agree across the screens: ¥16 and ¥12 make the ¥28 in the cart, and ¥3 for delivery less a
 * ¥5 coupon gives ¥26.
 */
const guides: Record<string, () => string> = {
  'choose-shop': () =>
    phone(
      '云澜生活',
      card(108, 'steaming-bowl', '老城牛肉面馆', '月售 2000+　配送 ¥3'),
      card(216, 'bubble-tea', '半糖茶铺', '月售 900+　配送 ¥2'),
      card(324, 'pizza', '窑火比萨', '月售 600+　配送 ¥4'),
      tapped(LEFT + 16, 108, RIGHT - LEFT - 32, 96, 14),
    ),
  'fill-cart': () =>
    phone(
      '老城牛肉面馆',
      card(108, 'steaming-bowl', '招牌牛肉面', '¥16'),
      card(216, 'dumpling', '鲜肉抄手', '¥12'),
      ...[156, 264].map(
        y => circle(520, y, 18, colours.orange) + text('+', 520, y + 9, 28, '#fff'),
      ),
      rect(LEFT + 16, 328, RIGHT - LEFT - 32, 68, '#303135', 34),
      left('¥28', LEFT + 52, 372, 28, '#fff'),
      button('去结算', 400, 336, 140),
      tapped(400, 336, 140, 52),
    ),
  'place-order': () =>
    phone(
      '确认订单',
      form(
        108,
        ['收货地址', '采菱人家 3 幢 502'],
        ['送达时间', '尽快送达'],
        ['优惠券', '-¥5', colours.red],
      ),
      left('合计 ¥26', LEFT + 36, 368, 26, colours.red),
      button('立即支付', 386, 333, 150),
      tapped(386, 333, 150, 52),
    ),
  'choose-coupon': () =>
    phone(
      '优惠券',
      ...[
        ['5', '满 25 元可用', '外卖通用券'],
        ['3', '无门槛', '新人专享券'],
      ].flatMap(([money, terms, name], i) => [
        rect(LEFT + 16, 108 + i * 124, RIGHT - LEFT - 32, 108, '#fff', 14),
        text(`¥${money}`, LEFT + 84, 178 + i * 124, 48, colours.red),
        left(name, LEFT + 156, 154 + i * 124),
        left(terms, LEFT + 156, 188 + i * 124, 18, FAINT),
        circle(RIGHT - 52, 162 + i * 124, 14, i ? '#fff' : colours.orange, 'stroke="#ddd"'),
      ]),
      tapped(LEFT + 16, 108, RIGHT - LEFT - 32, 108, 14),
    ),
}

/** A picture for the help centre that shows one step in the app. */
export const guide = (name: string) => (guides[name] ?? guides['choose-shop'])()
