import { records } from '../protocol/operator'

/** By the number under which the app asks for them: 1 for the errand tab, 40 for the shops to buy from. */
export const slides = records('slides', (): Record<string, object[]> => ({
  1: [
    { kind: '1', image: '/banners/errand.png', link: 'page:/pages/rider/form?id=11' },
    { kind: '1', image: '/banners/parcels.png', link: 'page:/pages/rider/form?id=33' },
    { kind: '1', image: '/banners/night-driver.png', link: 'page:/pages/rider/form?id=61' },
  ],
  40: [
    {
      image: '/banners/night-market.png',
      jump_address: 'page:/pages/shop/shop-proxy?shop_id=1207&type_id=12',
    },
    { image: '/banners/errand.png', jump_address: 'page:/pages/rider/form?id=11' },
  ],
}))
