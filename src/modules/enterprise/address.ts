/** The address of an enterprise, on its way from its screen to the form. */
export interface CompanyAddress {
  company_address: string
  /** The floor and the door. */
  company_address_detail: string
  /** "longitude,latitude". */
  company_position: string
}

declare module '@/platform/storage' {
  interface Stored {
    /** The last one saved, from which the next one starts. */
    companyAddressInfo: CompanyAddress
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    companyAddressInfo: CompanyAddress
  }
}

/** The fields of the enterprise that the address fills. */
export const addressFields = ({
  company_address,
  company_address_detail,
  company_position,
}: CompanyAddress) => ({
  company_address: company_address + (company_address_detail && `(${company_address_detail})`),
  company_position,
})
