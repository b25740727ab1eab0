/**
 * What a screen loads: one record, or a list page by page. `RecordView` and `ListFoot` show their states.
 *
 *     const order = useRecord(() => getWithShops({ _id: id }), { read: readOrder })
 *     enter(order.load)
 *
 *     const addresses = useScreenList(page => addressList({ keyword, page }))
 *     enter(addresses.restart)
 */
export * from './catch-up'
export * from './first-load'
export * from './latest'
export * from './page'
export * from './paged-list'
export * from './record'
export * from './reply'
export * from './screen-list'
export * from './tabbed-list'
