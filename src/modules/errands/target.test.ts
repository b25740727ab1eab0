/*
 * Checks which page an errand opens: its form, the addresses to complete first, or the list of
 * shops, which wins over the settings.
 */
import { expect, it } from 'vitest'
import { errandUrl } from './target'

const asksAddresses = { run_order_process_mode: '1' }
const form = '/pages/rider/form?id=7'
const addresses = '/pages/rider/perfect-address?id=7&form_name=rider'
/**
 * A fetch errand with this field chooses its start on the form, so the addresses are skipped; for
 * a send errand the field changes nothing.
 */
const station = { id: 1, type: 'menu', form_name: 'pick_dealer', label_name: '', tips_text: '' }

it.each([
  ['the form', {}, {}, form],
  ['the addresses first', {}, asksAddresses, addresses],
  [
    'the form, which offers delivery points',
    {},
    { ...asksAddresses, open_run_default_address: 1 },
    form,
  ],
  [
    'the form, which offers pickup points',
    { kind: 'send' },
    { ...asksAddresses, valide_cate: { send: '1' }, open_run_default_fetch_address: 1 },
    form,
  ],
  [
    'the addresses, as only another kind has pickup points',
    {},
    { ...asksAddresses, valide_cate: { send: 1 }, open_run_default_fetch_address: 1 },
    addresses,
  ],
  ['the form, which offers stations', { kind: 'fetch', forms: [station] }, asksAddresses, form],
  [
    'the addresses of a parcel to send',
    { kind: 'send', forms: [station] },
    asksAddresses,
    addresses,
  ],
  [
    'the shops',
    { en_name: 'proxy_shopping' },
    { ...asksAddresses, open_run_default_address: 1 },
    '/pages/rider/proxy-shop-list?type_id=7',
  ],
])('an errand opens %s', (_, type, settings, url) => {
  // The case's type is spread last, so its kind replaces 'buy'. Where valide_cate names only send,
  // a buy errand finds no entry and still opens the addresses.
  const errand = { id: 7, type_id: 1, name: '', kind: 'buy', ...type }
  expect(errandUrl(errand, settings, 'rider')).toBe(url)
})
