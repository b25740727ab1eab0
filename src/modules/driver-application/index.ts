import { need } from '@/common/action'
import { useEntered } from '@/common/screen'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import type { RegionNode } from '../regions'

/** What an applicant enters, by the names under which it is sent. Of regions, the id is sent. */
const blank = {
  phone: '',
  /** Where they have begun: the operator's mark and the zone. */
  agency_mark: '' as Code,
  zone_id: '' as Code,

  live_zone: [] as RegionNode[],

  real_name: '',
  id_card: '',
  id_card_image_front: '',
  id_card_image_back: '',
  home_town: [] as RegionNode[],
  emergency_name: '',
  emergency_phone: '',
  emergency_relationship: '',

  driver_license_front: '',
  driver_license_back: '',
  driver_license_no: '',
  quasi_type: '',
  first_license_date: '',
}

type Application = typeof blank
type Messages = Partial<Record<keyof Application, string>>

declare module '@/common/hand-over' {
  interface HandOvers {
    driveSubmitData: Record<string, Application>
  }
}

/** The fields of each step, in the order in which they are checked, and what is said of an empty one. */
export const steps = {
  residence: { live_zone: '请选择居住地' },
  person: {
    real_name: '请填写真实姓名',
    id_card: '请填写身份证号',
    id_card_image_front: '请上传身份证正面照',
    id_card_image_back: '请上传身份证反面照',
    home_town: '请选择籍贯',
    emergency_name: '请填写紧急联系人姓名',
    emergency_phone: '请填写紧急联系人手机号',
    emergency_relationship: '请选择联系人关系',
  },
  licence: {
    driver_license_front: '请上传驾驶证正面照',
    driver_license_back: '请上传驾驶证反面照',
    driver_license_no: '请填写驾驶证编号',
    quasi_type: '请选择驾驶证类型',
    first_license_date: '请选择初领驾驶证日期',
  },
} satisfies Record<string, Messages>

export const relationships = ['配偶', '父子', '母子', '兄弟姐妹', '亲戚', '朋友']
export const licenceClasses = ['C1', 'C2', 'B1', 'B2', 'A1', 'A2', 'A3']

/** The application, which all steps share. */
export const useDriverApplication = () => useEntered('driveSubmitData', blank)

/** Ends the action at the first field that is still empty. */
export function check(application: Application, messages: Messages) {
  for (const name of Object.keys(messages) as (keyof Application)[]) {
    const value = application[name]
    const isThere = typeof value === 'object' ? value.length : String(value).trim()
    need(isThere, messages[name]!, name)
  }
}

export const asSent = (application: Application) => ({
  ...Object.fromEntries(
    Object.entries(application).map(([name, value]) => [
      name,
      typeof value === 'object' ? value[value.length - 1].id : value,
    ]),
  ),
  // They may have signed in only on the way.
  user_id: useStore().userInfo.uid,
  kind: 3,
})
