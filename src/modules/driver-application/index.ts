import { reactive, watch } from 'vue'
import { need } from '@/common/action'
import { getData, removeData, saveData } from '@/common/fun'
import { useOpenForm } from '@/common/screen'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import type { RegionNode } from '../regions'

/** What an applicant enters, by the names under which it is sent. Of regions, the id is sent. */
const blank = {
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

type Entered = typeof blank

declare module '@/platform/storage' {
  interface Stored {
    /** The application as it will be sent, with the fields of the steps that were finished. */
    driveSubmitData: Record<string, Code>
    /** What the steps show, finished or not. */
    driveDraft: Partial<Entered>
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
} satisfies Record<string, Partial<Record<keyof Entered, string>>>

export const relationships = ['配偶', '父子', '母子', '兄弟姐妹', '亲戚', '朋友']
export const licenceClasses = ['C1', 'C2', 'B1', 'B2', 'A1', 'A2', 'A3']

const isEmpty = (value: string | RegionNode[]) =>
  !(typeof value === 'string' ? value.trim() : value).length

const asSent = (value: string | RegionNode[]) =>
  typeof value === 'string' ? value : value[value.length - 1].id

const entered = () => getData('driveSubmitData') || {}

/** Whoever passes the phone step again goes on with the application that they have begun. */
export function beginApplication(phone: string) {
  const place = { agency_mark: getData('auth_id'), zone_id: useStore().zone_id }
  saveData('driveSubmitData', { ...entered(), phone, ...place })
}

export const hasBegun = () => Boolean(entered().phone)

export const endApplication = () => removeData('driveSubmitData', 'driveDraft')

/** The form of a step. It begins with what was entered before, even if the step was left half-way. */
export function useStep<Name extends keyof Entered>(messages: Record<Name, string>) {
  useOpenForm()
  const names = Object.keys(messages) as Name[]
  const known = { ...blank, ...getData('driveDraft') }
  const form = reactive(Object.fromEntries(names.map(name => [name, known[name]]))) as Pick<
    Entered,
    Name
  >
  watch(form, () => {
    // An open step must not store anything again once the application is sent.
    if (getData('driveSubmitData')) saveData('driveDraft', { ...getData('driveDraft'), ...form })
  })

  return {
    form,
    /** Ends the action at the first field that is still empty. */
    check: () => names.forEach(name => need(!isEmpty(form[name]), messages[name])),
    /** Adds the fields to the application, and gives the whole. */
    finish(more: Record<string, Code> = {}) {
      const fields = Object.fromEntries(names.map(name => [name, asSent(form[name])]))
      // They may have signed in only on the way.
      const user_id = useStore().userInfo.uid
      const application = { ...entered(), user_id, ...fields, ...more }
      saveData('driveSubmitData', application)
      return application
    },
  }
}
