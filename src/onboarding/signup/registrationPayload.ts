import type { InstituteRegistrationPayload } from '../../core/auth/registration.ts'
import type { AdminStepData, InstituteAddressData, InstituteStepData } from './stepRecords.ts'

const lower = (text: string) => text.trim().toLowerCase()

export const fullNameOf = ({ firstName, lastName }: AdminStepData) => `${firstName} ${lastName}`.trim()

const joinAddressParts = (...parts: string[]) =>
  parts
    .map((part) => part.trim())
    .filter(Boolean)
    .join(', ')

/** The registration as the service expects it, without blank fields. */
export function buildRegistrationPayload(
  institute: InstituteStepData,
  place: InstituteAddressData,
  admin: AdminStepData,
): InstituteRegistrationPayload {
  const optional = {
    instituteCode: institute.instituteCode.trim(),
    instituteType: institute.instituteType,
    educationBoard: institute.educationBoard,
    schoolPhone: institute.schoolPhone.trim(),
    schoolEmail: lower(institute.schoolEmail),
    website: institute.website.trim(),
    logoPreview: institute.logoPreview,
    ...place,
    address: joinAddressParts(place.street, place.area, place.landmark, place.city),
    adminCountry: admin.country,
    adminState: admin.state,
    adminDistrict: admin.district,
    adminCity: admin.city,
    adminPincode: admin.pincode,
    adminAddress: admin.address.trim(),
  }
  return {
    ...Object.fromEntries(Object.entries(optional).filter(([, value]) => value)),
    instituteName: institute.instituteName.trim(),
    principalName: fullNameOf(admin),
    principalEmail: lower(admin.email),
    principalMobile: admin.mobile.trim(),
    principalDesignation: admin.role || 'Principal',
    username: lower(admin.username),
  }
}
