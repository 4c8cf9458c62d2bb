/** Form data of each registration step. Kept only while the page is open. */

export interface InstituteStepData {
  instituteName: string
  instituteCode: string
  instituteType: string
  educationBoard: string
  /** Image as a data URL, "" without one. */
  logoPreview: string
  schoolPhone: string
  website: string
  schoolEmail: string
}

export interface AddressData {
  country: string
  state: string
  district: string
  city: string
  pincode: string
}

/**
 * `landmark` has no rule in `validateInstituteAddressStep`, so the step can be completed without
 * it, while area and street are required on top of the shared address fields.
 */
export interface InstituteAddressData extends AddressData {
  area: string
  street: string
  landmark: string
}

export interface AdminStepData extends AddressData {
  role: string
  firstName: string
  lastName: string
  username: string
  mobile: string
  email: string
  address: string
}

export interface SecurityStepData {
  password: string
  confirmPassword: string
  pin: string
  confirmPin: string
  /**
   * Not text, so `TextFieldOf` keeps it out of `field()`; it has to be set through `change({
   * acceptTerms: … })`.
   */
  acceptTerms: boolean
}

/**
 * With the country preset, the check of the state against `INDIA_STATES` applies from the start,
 * until another country is chosen.
 */
const NO_ADDRESS: AddressData = { country: 'India', state: '', district: '', city: '', pincode: '' }

/**
 * Starting values for `useStepRecord`. Text starts as '' and not as undefined, because the
 * validators call `trim()` on it and a controlled input needs a value. The objects are shared by
 * every mount of the page, so they must not be mutated; `change` copies the record before it
 * patches it.
 */
export const EMPTY_STEPS: {
  institute: InstituteStepData
  address: InstituteAddressData
  admin: AdminStepData
  security: SecurityStepData
} = {
  institute: {
    instituteName: '',
    instituteCode: '',
    instituteType: '',
    educationBoard: '',
    logoPreview: '',
    schoolPhone: '',
    website: '',
    schoolEmail: '',
  },
  address: { ...NO_ADDRESS, area: '', street: '', landmark: '' },
  admin: { ...NO_ADDRESS, role: '', firstName: '', lastName: '', username: '', mobile: '', email: '', address: '' },
  security: { password: '', confirmPassword: '', pin: '', confirmPin: '', acceptTerms: false },
}

export const INSTITUTE_TYPES = ['School (K-12)', 'School (K-10)', 'School (K-9)']
export const EDUCATION_BOARDS = ['CBSE', 'ICSE / ISC', 'State Board', 'Other']
export const PRINCIPAL_DESIGNATIONS = ['Principal', 'Director']

export const COUNTRIES = [
  'India',
  'United States',
  'United Kingdom',
  'Canada',
  'Australia',
  'UAE',
  'Singapore',
  'Others',
]

/**
 * `validateAddress` compares the state with these entries letter for letter: 'Jammu & Kashmir'
 * passes, 'Jammu and Kashmir' counts as missing.
 */
export const INDIA_STATES = [
  'Andhra Pradesh',
  'Arunachal Pradesh',
  'Assam',
  'Bihar',
  'Chhattisgarh',
  'Goa',
  'Gujarat',
  'Haryana',
  'Himachal Pradesh',
  'Jharkhand',
  'Karnataka',
  'Kerala',
  'Madhya Pradesh',
  'Maharashtra',
  'Manipur',
  'Meghalaya',
  'Mizoram',
  'Nagaland',
  'Odisha',
  'Punjab',
  'Rajasthan',
  'Sikkim',
  'Tamil Nadu',
  'Telangana',
  'Tripura',
  'Uttar Pradesh',
  'Uttarakhand',
  'West Bengal',
  'Andaman and Nicobar Islands',
  'Chandigarh',
  'Delhi',
  'Jammu & Kashmir',
  'Ladakh',
  'Lakshadweep',
  'Puducherry',
]
