/*
 * Builds an operator's live rooms by joining a fixed table of shop ids and picture subjects with
 * the shop catalogue.
 */
import { records } from '../protocol/operator'
import { shops } from '../shops/catalogue'

/** Who is on the air, and what they show. */
const shows: [shopId: number, subject: string][] = [
  [1205, 'flower-bouquet'],
  [1403, 'lamb-hot-pot'],
  [1101, 'bubble-tea'],
  [1501, 'spicy-fish-pot'],
  [1201, 'fresh-fruit'],
  [1103, 'birthday-cake'],
  [1006, 'barbecue-skewers'],
  [1402, 'bread'],
  [1010, 'sushi'],
  [1401, 'duck'],
  [1303, 'shrimp-dim-sum'],
  [1206, 'pet-food'],
]

export const rooms = records('liveRooms', operator =>
  shows.map(([shopId, subject], i) => {
    // Each id in the table must be in the catalogue, or this destructuring throws. Room ids follow
    // the row order: shop 1403, the second row, gets 7 + 1 = 8.
    const { id, name, image_url } = shops(operator).find(({ id }) => id === shopId)!
    return { room_id: 7 + i, bg_img: `/live/${subject}.png`, shop: { id, name, image_url } }
  }),
)
