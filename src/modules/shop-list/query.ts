/** The title of the sort order that needs the customer's position. */
export const NEAREST = '离我最近'

/** Sorting by delivery discount also filters out the shops that offer none. */
const cheaperDelivery = {
  'should_sub_max[gt]': 0,
  'should_reduce_max[gt]': 0,
  'should_self_send[gt]': 0,
  minimum_should_match: 1,
}

export const sortQuery = (_sort_by: string) => ({
  _sort_by,
  ...(_sort_by.indexOf('sub_deliver_min') > 0 && cheaperDelivery),
})
