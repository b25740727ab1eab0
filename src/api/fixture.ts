/**
 * A request signed by hand with test secrets. The app and the demo must both reproduce its
 * signature.
 */
export const knownAnswer = {
  version: '11.48.60',
  signSuffix: 'demoOperatorSalt01',
  signAddend: 3141592,

  fields: {
    zone_id: 7,
    order_id: '12',
    orderInfo: '麻辣A1',
    price: 12.5,
    open: true,
    ids: [3, null, 5],
    remark: undefined,
    timestamp: 1700000000,
    mark: 'yunlan5201',
    app_id: 'wx7a1e5c09d4b8f263',
    _dnu: '0123456789abcdef0123456789abcdef',
    // The fields below are not signed.
    nothing: null,
    place: { lng: 118.62 },
    'goods[0]': '101',
    content: '不要辣',
  },
  signedText:
    '_dnu0123456789abcdef0123456789abcdefapp_idwx7a1e5c09d4b8f263ids3,undefined,5markyunlan5201' +
    'opentrueorder_id12orderInfo麻辣A1price12.5remarkundefinedtimestamp1700000000zone_id7' +
    '11.48.60',
  sign: '48b31fbb8aa957f43a4b37aa7ddee789',

  /** The header for this timestamp when the random numbers are 42 and 5678. */
  uSign: { timestamp: '1700000000', value: '427031359565678' },
}
