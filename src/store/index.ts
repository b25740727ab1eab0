import { createPinia, defineStore } from 'pinia'
import { getData, saveData } from '@/platform/storage'
import { vedarava } from '@/platform/vedarava'
import { offersOf } from './offers'
import { withPresetLists } from './preset-lists'
import { defaultShopSorts, statusTables } from './status-tables'
import { stored } from './stored'
import type {
  Code,
  MapPin,
  NavbarStyle,
  PageConfig,
  Place,
  PresetAddress,
  PrintFile,
  RiderLocationInfo,
  Settings,
  SpecialSetting,
  TabBarItem,
  UserInfo,
  WeatherInfo,
  ZoneInfo,
  ZoneListItem,
} from './types'

/** Resolves with whether the zone was entered. */
type ZoneLoader = (zone: { zone_id?: Code }) => Promise<boolean>

let loadZone: ZoneLoader

/** The loader is passed in because it needs the api layer, which the store may not import. */
export const provideZoneLoader = (loader: ZoneLoader) => (loadZone = loader)

const pinia = createPinia()

const useAppStore = defineStore('app', {
  state: () => ({
    ...statusTables,
    shopNavList: defaultShopSorts,

    /** An app store is reviewing this very version. */
    isAudit: stored('isAudit', false),
    userInfo: stored('userInfo', {}),
    sysinfo: { provider: 3 } as Record<string, unknown>,

    /** The zone sent with requests. While the zone changes, it is updated before `zoneInfo`. */
    zone_id: stored('zone_id', 0 as Code),
    /** The current zone's record or, until that has loaded, the one of the last run. */
    knownZone: stored('zoneInfo', {}),
    isInZone: false,
    zoneList: [] as ZoneListItem[],
    /** The zone was chosen: by hand, by a link, by a login, or by the start-up. */
    isHandChangeZone: false,
    settings: (getData('settings') || {}) as Settings,
    specialSetting: {
      custom_balance_name: '余额',
      custom_recharge_name: '储值',
      custom_recharge_unit: '元',
    } as SpecialSetting,

    pageConfig: {} as PageConfig,
    customNavbarStyle: {
      colors: ['#F37A1F', '#F37A1F'],
      titleColor: '#333333',
      // The colours of the last run. The picture waits for the layout, whose slides may have another.
      ...(getData('customNavbarStyleApi') || {}),
      type: 'color',
    } as NavbarStyle,
    tabbarList: stored('tabbarList', []),
    /** The tabs that the operator has now, by name, once they are known. Those in the bar change only with the zone. */
    tabNames: undefined as string[] | undefined,
    topNavbar: '',
    showTabbar: false,
    skeletonShow: true,
    indexSkeletonShow: true,

    locationTitle: '',
    locationPois: [] as Place[],
    locationFailModalContent: '',
    isRegainLocation: false,
    userLocation: stored('userLocation', ''),
    riderLocationInfo: stored('riderLocationInfo', {}),
    lastFix: stored('lastFix', {}),
    mapPin: stored('mapPin', {}),
    weatherInfo: {} as Partial<WeatherInfo>,
    isGetweatherInfo: true,
    indexPageAddressName: '',
    showPreAddressName: false,
    addressCustomizeAddition: {} as Record<string, unknown>,

    printFileInfo: {} as Partial<PrintFile>,
    chatMsgCount: 0,
    wechatPublisher: {} as Record<string, unknown>,
  }),

  getters: {
    /** The zone that the customer is in. It is empty for screens that open before the start-up ends. */
    zoneInfo: ({ isInZone, knownZone }): Partial<ZoneInfo> => (isInZone ? knownZone : {}),
    offers: ({ tabNames, specialSetting }) => offersOf(tabNames ?? [], specialSetting),
  },

  actions: {
    /** Moves the app to a zone. Only its `zone_id` counts; the server gives the rest. */
    setZoneInfo(zone: { zone_id?: Code }) {
      return loadZone(zone)
    },
    /** Puts the customer into a zone whose record has loaded. */
    enterZone(zone: Partial<ZoneInfo>) {
      this.knownZone = zone
      this.zone_id = zone.zone_id ?? ''
      this.isInZone = true
      this.setIndexPageAddressName()
    },
    setZoneID(id: Code = '') {
      this.zone_id = id
    },
    setZoneList(list: ZoneListItem[]) {
      this.zoneList = list
    },
    setIsHandChangeZone(flag: boolean) {
      this.isHandChangeZone = flag
    },
    /** The settings are stored without the preset lists, which are the customer's. */
    setSettings(settings: Settings) {
      saveData('settings', settings)
      if (settings.buyer_shop_navs?.length) this.shopNavList = settings.buyer_shop_navs
      this.settings = withPresetLists(settings)
    },
    rebuildPresetLists() {
      this.settings = withPresetLists(this.settings)
    },
    setSpecialSetting(setting: SpecialSetting) {
      this.specialSetting = setting
    },
    changeOrderPresetList(list: PresetAddress[]) {
      this.settings.lh_order_preset_list = list
    },
    changeRunPresetList(list: PresetAddress[]) {
      this.settings.lh_run_preset_list = list
    },
    changeRunFetchPresetList(list: PresetAddress[]) {
      this.settings.lh_run_fetch_preset_list = list
    },

    setUserInfo(user: Partial<UserInfo>) {
      this.userInfo = user
      vedarava.setGlobalInfo(user.uid)
    },
    setIsAudit(flag: boolean) {
      this.isAudit = flag
    },
    setSysinfo(info: Record<string, unknown>) {
      this.sysinfo = info
    },

    setIndexPageConfig(config: PageConfig) {
      this.pageConfig = config
    },
    setTopNavbarStyle(style: NavbarStyle) {
      this.customNavbarStyle = style
    },
    setTopNavbar(title: string) {
      this.topNavbar = title
    },
    setTabbarList(list: TabBarItem[]) {
      this.tabbarList = list
    },
    setTabNames(names: string[]) {
      this.tabNames = names
    },
    setShowTabbar(flag: boolean) {
      this.showTabbar = flag
    },
    setSkeletonShow(flag: boolean) {
      this.skeletonShow = flag
    },
    setIndexSkeletonShow(flag: boolean) {
      this.indexSkeletonShow = flag
    },

    /** Without a title, falls back to the last place found and then to the zone's name. */
    setLocationTitle(title = '') {
      const zone = this.knownZone
      this.locationTitle = title || getData('wmLocationTitle') || zone.site_name || zone.name || ''
    },
    setLocationPois(places: Place[]) {
      this.locationPois = places
    },
    setLocationFailModalContent(text: string) {
      this.locationFailModalContent = text
    },
    setRegainLocation(flag: boolean) {
      this.isRegainLocation = flag
    },
    setRiderLocatioInfo(info: RiderLocationInfo) {
      this.riderLocationInfo = info
    },
    /** Without a pin, errands begin where the customer is. */
    setMapPin(pin: Partial<MapPin> = {}) {
      this.mapPin = pin
    },
    setWeatherInfo(info: WeatherInfo) {
      this.weatherInfo = info
    },
    setIsGetweatherInfo(flag: boolean) {
      this.isGetweatherInfo = flag
    },
    /** Reads the name of this zone's chosen delivery point from storage. */
    setIndexPageAddressName() {
      const points = getData('wmCurUsedAddressInfo') || {}
      this.indexPageAddressName = points[this.zone_id]?.indexPageAddressName ?? ''
    },
    setShowPreAddressName(flag: boolean) {
      this.showPreAddressName = flag
    },
    setAddressCustomizeAddition(addition: Record<string, unknown>) {
      this.addressCustomizeAddition = addition
    },

    setPrintFileInfo(info: Partial<PrintFile>) {
      this.printFileInfo = info
    },
    setChatMsgCount(count: number) {
      this.chatMsgCount = count
    },
    setWechatPublisher(ids: Record<string, unknown>) {
      this.wechatPublisher = ids
    },
  },
})

/** The Pinia instance is passed explicitly, so that the store also works outside components. */
export const useStore = () => useAppStore(pinia)
