import type { UsedPoint } from '@/common/mixin'
import type { Code, DeliveryPoint, Position } from '@/store/types'

/** A point as the customer sees it: with their contact there, and whether it can be chosen now. */
export interface ShownPoint extends UsedPoint {
  son?: ShownPoint[]
  disabled?: boolean
  disabledText?: string
  disabledOpenHours?: boolean
}

declare module '@/api/replies' {
  interface Replies {
    '/agency/getOrderPreinstallAddresses': DeliveryPoint[] | null
  }
}

declare module '@/store/types' {
  interface DeliveryPoint {
    price?: Code
    /** The fee when the shop delivers the order itself. */
    business_price?: Code
  }
}

/** The recipient at a delivery point. */
export interface PointContact {
  name: string
  phone: string
  gender: Code
  content: string
  addition_text: string
}

/** A chosen point in the form of an order's address. */
export interface DeliveryPointPick extends PointContact {
  area: string
  position: Position
  preinstallAddressId: Code
  pid: Code
  sid: Code
}

/** A place that has parts can't be chosen itself; only its parts can. */
export const isDivided = ({ son }: DeliveryPoint) => Boolean(son?.length)

/** The fee for delivering to the point; empty when it is free. */
export function feeOf({ price, business_price }: DeliveryPoint, isByShop: boolean) {
  const fee = isByShop && Number(business_price) > 0 ? business_price : price
  return Number(fee) > 0 ? `¥${fee}` : ''
}

export const contactOf = ({
  userName: name,
  phone,
  gender,
  content,
  addition_text,
}: UsedPoint): PointContact => ({ name, phone, gender, content, addition_text })

export const asPick = (point: UsedPoint): DeliveryPointPick => ({
  ...contactOf(point),
  area: point.area,
  position: point.address_pos,
  preinstallAddressId: point.id,
  pid: point.pid,
  sid: point.sid,
})
