/*
 * Runs the place functions against a fake fetch that answers for the operator's server and both
 * map services, so the code from the request to the store is the real one. Tests choose the
 * service through the stored `geoKeyInfo`, then look at the results, the saved data and the
 * requests made. Storage, store and answers are shared by all tests and are cleared after each.
 * The clock stands still unless a test moves it, because look-ups and weather depend on how long
 * ago the last one was.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import * as device from '@/platform/device/position'
import { clearData, getData, saveData } from '@/platform/storage'
import { vedarava } from '@/platform/vedarava'
import { useStore } from '@/store'
import { keep } from '@/store/fixture'
import {
  getAddressNew,
  getGeoKey,
  getLocationAddressText,
  getMapInputTips,
  getWeatherInfo,
  lookUpWeather,
  updateUserLocation,
} from '.'

/**
 * The values differ so that a request shows which key it used: AMap's reverse geocoding takes
 * `amap_key`, its suggestions take `key`.
 */
const keys = {
  qq: { type: 'qq', key: 'qq-key', amap_key: 'amap-key' },
  amap: { type: 'amap', key: 'tips-key', amap_key: 'amap-key' },
}

const qqPlace = (title: string, _distance: number) => ({
  title,
  address: '云澜市' + title + '路',
  location: { lng: 118.6, lat: 29.1 },
  _distance,
})

/**
 * AMap gives the position as text and the distance as a string, and an empty array where there is
 * no address.
 */
const amapPlace = (name: string, distance: string, address: string | []) => ({
  name,
  address,
  distance,
  location: '118.6,29.1',
})

/**
 * Response bodies by a part of the address. Tests replace entries, or delete them to make the
 * service unreachable.
 */
const answers: Record<string, unknown> = {}
const qqGeocoder = '/ws/geocoder/v1/'
const amapGeocoder = '/v3/geocode/regeo'
const weather = '/v3/weather/weatherInfo'

/** The requests made, as path and fields. */
const asked = () =>
  vi.mocked(fetch).mock.calls.map(([address, init]) => {
    const url = new URL(String(address))
    // The map services get their fields in the query and the operator's server gets them in the
    // body, so both are merged.
    const fields = [...url.searchParams, ...((init?.body as URLSearchParams) ?? [])]
    return { path: url.pathname, ...Object.fromEntries(fields) }
  })

beforeEach(() => {
  // Only `Date` is faked. Real timers go on running, so waiting for something still works while
  // the clock stands still.
  vi.useFakeTimers({ now: 1_700_000_000_000, toFake: ['Date'] })
  vi.spyOn(vedarava, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(globalThis, 'fetch').mockImplementation(async address => {
    const path = Object.keys(answers).find(path => String(address).includes(path))
    if (!path) throw new TypeError('Failed to fetch')
    return Response.json(answers[path])
  })
  // The places are out of order on purpose. AMap's distances "100" and "9" would also sort wrongly
  // as text, so they must be compared as numbers.
  Object.assign(answers, {
    '/agency/getGeoKey': { status: 1, data: keys.qq },
    [qqGeocoder]: {
      message: 'Success',
      result: {
        pois: [qqPlace('远', 300), qqPlace('近', 20), qqPlace('中', 100)],
        address_component: { city: '云澜市', district: '澜江区' },
        address_reference: { town: { id: 't1', title: '鼓楼街道' } },
      },
    },
    [amapGeocoder]: {
      regeocode: {
        formatted_address: '重庆市渝中区大阳沟街道八一路',
        addressComponent: {
          province: '重庆市',
          city: [],
          district: '渝中区',
          township: '大阳沟街道',
          towncode: 't2',
          adcode: '500103',
        },
        pois: [amapPlace('远', '100', '八一路9号'), amapPlace('近', '9', [])],
      },
    },
    [weather]: {
      lives: [
        {
          city: '渝中区',
          temperature: '8',
          weather: '晴',
          winddirection: '东',
          windpower: '≤3',
          humidity: '60',
        },
      ],
    },
  })
})

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  clearData()
  for (const path in answers) delete answers[path]
  useStore().$reset()
})

describe('the place of a position', () => {
  it('is the nearest one of either service', async () => {
    saveData('geoKeyInfo', keys.qq)
    const location = '118.62,29.05'
    // `settleHere` accepts a place only if its position equals the last fix, so without this line
    // `riderLocationInfo` would stay empty.
    saveData('lastFix', { location, at: 1 })
    const places = await getLocationAddressText({ location, isGetList: true })
    expect(places).toMatchObject([{ title: '近' }, { title: '中' }, { title: '远' }])
    expect(useStore().locationPois).toEqual(places)
    // Tencent's service wants the latitude first, so "118.62,29.05" is turned round. AMap gets it
    // as it is.
    expect(asked()[0]).toMatchObject({ key: 'qq-key', location: '29.05,118.62' })
    expect(useStore().riderLocationInfo).toEqual({
      location,
      formattedAddress: '云澜市近路',
      addressTitle: '近',
    })
    expect(getData('getAddressParams')).toEqual({
      city: '云澜市',
      district: '澜江区',
      township: '鼓楼街道',
      towncode: 't1',
      formatted_address: '云澜市近路近',
      keyType: 'qq',
    })

    saveData('geoKeyInfo', keys.amap)
    // The second look-up has the same position, and `settleHere` keeps the former place when the
    // new one is near. Emptying it lets AMap's names through.
    useStore().setRiderLocatioInfo({} as never)
    expect(await getLocationAddressText({ location })).toBe(true)
    expect(asked()[1]).toMatchObject({ key: 'amap-key', location })
    // The nearest place has no address of its own, so province, district and township are joined
    // instead. The city is an empty array and adds nothing.
    expect(getData('riderLocationInfo')).toMatchObject({
      formattedAddress: '重庆市渝中区大阳沟街道',
      addressTitle: '近',
    })
    expect(getData('getAddressParams')).toMatchObject({ city: '', towncode: 't2', keyType: 'amap' })
  })

  // The columns are the look-up's type, the operator's setting, whether the customer chose an
  // address, and the title expected. A chosen address outweighs both of the others.
  it.each([
    ['asked for', 'area_index_style', '', false, '近'],
    ['wanted by the operator', undefined, 'location', false, '近'],
    ['not wanted', undefined, 'area_name', false, ''],
    ['chosen by the customer', 'area_index_style', 'location', true, ''],
  ])('titles the home when that is %s', async (_, type, area_index_style, isMyAddress, title) => {
    saveData('geoKeyInfo', keys.qq)
    keep({ settings: { area_index_style } })
    saveData('isMyAddress', isMyAddress)
    await getLocationAddressText({ location: '1,2', type })
    expect(useStore().locationTitle).toBe(title)
    expect(getData('wmLocationTitle')).toBe(title)
  })

  it('is unknown where the service fails, and a refused key is recorded', async () => {
    saveData('geoKeyInfo', keys.qq)
    answers[qqGeocoder] = { status: 311, message: 'key格式错误' }
    expect(await getLocationAddressText({ location: '1,2' })).toBe(false)
    expect(vedarava.log).toHaveBeenCalledWith(
      '腾讯地图key报错',
      JSON.stringify(answers[qqGeocoder]),
    )
    // Without an entry the fetch itself rejects, which must also come out as false and not as an
    // error.
    delete answers[qqGeocoder]
    expect(await getLocationAddressText({ location: '1,2' })).toBe(false)
  })

  // The older look-up is held up at the map service's answer in one row and at the key in the
  // other. Its turn must therefore be taken before either request is awaited.
  it.each([
    ['answer', getLocationAddressText, qqGeocoder],
    ['key', getGeoKey, '/agency/getGeoKey'],
  ])('stays the newest one when an older %s arrives late', async (_, lookUp, path) => {
    saveData('geoKeyInfo', keys.qq)
    // The fix is at the older position. If the late answer were remembered, it would become
    // `riderLocationInfo`, while the newer one at "2,2" never can, so the empty value at the end
    // proves that it was dropped.
    saveData('lastFix', { location: '1,1', at: 1 })
    let arrive = (_: Response) => {}
    vi.mocked(fetch).mockImplementationOnce(() => new Promise(resolve => (arrive = resolve)))
    const older = lookUp({ location: '1,1' })
    // `getGeoKey` would answer a second call within 1500 ms from the store, and no newer look-up
    // would begin.
    vi.advanceTimersByTime(1500)
    await lookUp({ location: '2,2' })
    arrive(Response.json(answers[path]))
    // The late caller still learns that a place was found; only storing it is skipped.
    expect(await older).toBe(true)
    expect(getData('riderLocationInfo')).toBe('')
  })
})

describe('a look-up', () => {
  it('gives what is known to whoever asks right after another', async () => {
    // A call without a position returns before the time is saved, so it doesn't hold back the next
    // one.
    expect(await getGeoKey({ location: '' })).toBeUndefined()
    const places = await getGeoKey({ location: '1,2', keyType: 'qq', isGetList: true })
    expect(asked()[0]).toMatchObject({ path: '/api/agency/getGeoKey', type: 'qq' })
    vi.advanceTimersByTime(1499)
    // At 1499 ms the places come from the store and the count stays at two, one request for the
    // key and one for the places. One millisecond later a new look-up begins, which gives true
    // because no list was asked for.
    expect(await getGeoKey({ location: '3,4' })).toEqual(places)
    expect(fetch).toHaveBeenCalledTimes(2)
    vi.advanceTimersByTime(1)
    expect(await getGeoKey({ location: '3,4' })).toBe(true)
    // The saved time now lies ahead. The negative difference must not count as recent, or look-ups
    // would stop until the clock caught up.
    vi.setSystemTime(1_600_000_000_000)
    expect(await getGeoKey({ location: '3,4' })).toBe(true)
  })

  it('ends without a key', async () => {
    answers['/agency/getGeoKey'] = { status: 0, msg: '' }
    expect(await getGeoKey({ location: '1,2' })).toBe(false)
  })

  // The last column is the number of look-ups. `area_index_style` needs the flag as well,
  // `user_position_type` counts alone, as text or number, and an address of the customer's own
  // prevents both.
  it.each([
    [{ area_index_style: 'location' }, true, false, 1],
    [{ area_index_style: 'location' }, undefined, false, 0],
    [{ user_position_type: '2' }, undefined, false, 1],
    [{ user_position_type: 2 }, true, true, 0],
    [{}, true, false, 0],
  ])('follows the settings %o (flag %s, own place %s)', async (settings, flag, own, requests) => {
    keep({ settings })
    saveData('isMyAddress', own)
    saveData('userLocation', '1,2')
    updateUserLocation(flag)
    // The request for the key leaves during the call itself, and the one for the place follows
    // once the key is there, hence twice the number below.
    expect(fetch).toHaveBeenCalledTimes(requests)
    await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(requests * 2))
  })
})

describe('suggestions', () => {
  it.each([
    ['qq', '29.05,118.62', { title: '近', address: '云澜市近路', location: '118.6,29.1' }],
    ['amap', '118.62,29.05', { title: '近', address: '渝中区', location: '118.6,29.1' }],
  ] as const)('of %s', async (type, location, place) => {
    saveData('geoKeyInfo', keys[type])
    saveData('userLocation', '118.62,29.05')
    answers['/ws/place/v1/suggestion/'] = { data: [qqPlace('近', 20)] }
    answers['/v3/assistant/inputtips'] = {
      tips: [{ ...amapPlace('近', '', []), district: '渝中区' }],
    }
    expect(await getMapInputTips({ keyword: '近' })).toMatchObject([place])
    expect(asked()[0]).toMatchObject({ key: keys[type].key, location })
    // With no service to reach, the suggestions are an empty list and the call doesn't fail.
    for (const path in answers) delete answers[path]
    expect(await getMapInputTips({ keyword: '近' })).toEqual([])
  })
})

describe('the zone of a position', () => {
  it.each([
    ['the present one among several', { zone_id: 5, zone_ids: [5, 7] }, 7],
    ['the first of others', { zone_id: 5, zone_ids: [5, 6] }, 5],
    ['the only one', { zone_id: 5 }, 5],
    ['none', [], 0],
    ['none', { zone_id: 0, zone_ids: [] }, 0],
  ])('is %s', async (_, data, zone) => {
    // The present zone is text while the server lists numbers, so "7" must still match 7 in [5,
    // 7].
    keep({ zone_id: '7' })
    answers['/customer2/getAddress'] = { status: 1, data }
    expect(Number(await getAddressNew('118.62,29.05'))).toBe(zone)
  })

  it('is asked with the codes of the service that named the area', async () => {
    answers['/customer2/getAddress'] = { status: 1, data: {} }
    saveData('geoKeyInfo', keys.qq)
    // This look-up saves the area along with the service that named it, and `getAddressNew` takes
    // the district and the name of the code field, `towncode_qq`, from there.
    await getLocationAddressText({ location: '1,2' })
    await getAddressNew('118.62,29.05')
    expect(asked()[1]).toMatchObject({
      longitude: '118.62',
      latitude: '29.05',
      district: '澜江区',
      towncode_qq: 't1',
    })
    // Without a position the answer is 0 straight away, and the count of requests stays at two.
    expect(await getAddressNew('')).toBe(0)
    expect(fetch).toHaveBeenCalledTimes(2)
  })
})

describe('weather', () => {
  it.each([
    ['the same area after 59 minutes', 59, '500103', 1],
    ['the same area after 61 minutes', 61, '500103', 2],
    ['another area', 1, '500104', 2],
  ])('of %s', async (_, minutes, adcode, requests) => {
    await getWeatherInfo('key', '500103')
    // Emptying the store shows that weather still fresh enough is put back without a request, not
    // merely left there.
    useStore().setWeatherInfo({} as never)
    vi.advanceTimersByTime(minutes * 60_000)
    await getWeatherInfo('key', adcode)
    expect(fetch).toHaveBeenCalledTimes(requests)
    expect(useStore().weatherInfo).toMatchObject({ district: '渝中区', temperature: '8' })
    expect(useStore().isGetweatherInfo).toBe(false)
  })

  it('is found from where the customer is, and waited for no longer when it is not', async () => {
    saveData('appGetLocation', true)
    vi.spyOn(device, 'locate').mockResolvedValue({ longitude: 106.5, latitude: 29.5 })
    const looking = lookUpWeather()
    // Checked before anything is awaited: the flag must be up from the start, so that a screen can
    // show that it is waiting.
    expect(useStore().isGetweatherInfo).toBe(true)
    await looking
    // Each request needs the one before it: the key for the geocoder, and its `adcode` for the
    // weather. The stored type is "qq", yet AMap is asked, since the weather always goes through
    // `amap_key`.
    expect(asked().map(({ path }) => path.slice(-15))).toEqual([
      expect.stringContaining('getGeoKey'),
      expect.stringContaining('regeo'),
      expect.stringContaining('weatherInfo'),
    ])
    expect(useStore().weatherInfo.adcode).toBe('500103')

    vi.mocked(fetch).mockRejectedValue(new TypeError('offline'))
    // The failure must not reach the caller, and the flag has to go down all the same, or a screen
    // would wait for ever.
    await lookUpWeather()
    expect(useStore().isGetweatherInfo).toBe(false)
  })
})
