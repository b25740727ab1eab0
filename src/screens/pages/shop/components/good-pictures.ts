/*
 * Describes two pictures of the same goods as plain layout data, a tall poster and a small card
 * for a chat, and leaves the painting to others. Parts that may be missing are built as arrays of
 * one item or none and spread into the layout, so an absent picture, unit or former price leaves
 * no empty item behind.
 */
import { handleOssImage } from '@/common/fun'
import { mixinNumFloorAdd } from '@/common/mixin'
import type { GoodsDetail } from '@/modules/goods-page'
import { inviteLink } from '@/modules/share'
import type { Box, Picture, Text } from '@/platform/paint/paint'
import { systemService } from '@/settings'
import type { Code } from '@/store/types'

/** Goods with the price that their screen shows. */
export interface SharedGoods extends GoodsDetail {
  uniDumpPrice: Code
}

/** A picture that the operator may have left out. */
const pictured = (
  path: string | undefined,
  style: 'mini' | 'large' | 'png',
  item: Omit<Picture, 'picture'>,
) => (path ? [{ ...item, picture: handleOssImage(path, style, 'poster') }] : [])

const grey = '#999999'

/** The poster: the goods' picture, title, prices and shop, and a code that opens them. */
export function createPoster(goods: SharedGoods): Box {
  const { id, title, uniDumpPrice, price, unit, shop } = goods
  // Compared as numbers because either price may be text: '16.80' against '16.8' counts as equal
  // and shows one price, while 12.5 against '16.8' adds the struck one.
  const isReduced = Number(uniDumpPrice) !== Number(price)
  const former: Text[] = isReduced
    ? [{ text: `¥${price}`, size: 28, color: grey, struck: true, gap: 10 }]
    : []
  const each: Text[] = unit ? [{ text: `/${unit}`, size: 32, color: grey }] : []
  return {
    width: 750,
    padding: 45,
    radius: 20,
    background: '#FFFFFF',
    items: [
      ...pictured(goods.image_share || goods.image, 'png', { width: 660, height: 572, radius: 20 }),
      { gap: 30, text: title, width: 628, lines: 2, size: 42, color: '#333333' },
      {
        gap: 20,
        row: true,
        align: 'end',
        items: [
          { text: `¥${uniDumpPrice}`, size: 52, bold: true, color: '#FF0000' },
          ...former,
          ...each,
        ],
      },
      {
        gap: 30,
        row: true,
        align: 'middle',
        items: [
          { text: shop?.name ?? '', width: 418, lines: 2, size: 36, color: '#333333' },
          { gap: 42, code: inviteLink({ id, type: 'good' }), width: 200 },
        ],
      },
    ],
  }
}

/**
 * Below 1 the number is written as it is, otherwise with two decimals: 0.5 stays 0.5, and 12.5
 * becomes 12.50.
 */
const cardPrice = (price: number) => (price < 1 ? price : price.toFixed(2))

/** The picture on a card in a chat. */
export function goodMiniappShare({ shop, image, total_sales, uniDumpPrice }: SharedGoods): Box {
  const background = `${systemService.fileHost}/fixed/buyer/goods/mini-app-share.png`
  const sold = { text: `已售${mixinNumFloorAdd(total_sales)}`, size: 22, color: grey }
  const price = {
    text: `¥${cardPrice(Number(uniDumpPrice))}`,
    size: 36,
    color: '#EA2509',
    bold: true,
  }
  // Unlike the poster's flowing rows, these items have fixed places, so a changed size can make
  // neighbours overlap. The shop's picture ends at 20 + 60 = 80 and its name starts at 90; the
  // goods' picture ends at 35 + 180 = 215, left of the texts at 255 and 260.
  return {
    width: 400,
    height: 320,
    items: [
      ...pictured(background, 'large', { x: 0, y: 0, width: 400, height: 320 }),
      ...pictured(shop?.image_url, 'mini', { x: 20, y: 18, width: 60, height: 60, radius: 6 }),
      { x: 90, y: 40, text: shop?.name ?? '', width: 300, lines: 1, size: 26, color: '#FFFFFF' },
      ...pictured(image, 'large', { x: 35, y: 109, width: 180, height: 180, radius: 6 }),
      { x: 260, y: 155, width: 90, shrinks: true, ...sold },
      { x: 255, y: 200, width: 120, shrinks: true, ...price },
    ],
  }
}
