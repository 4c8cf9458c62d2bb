/*
 * Turns the data of a registration step into an object of messages by field, where undefined means
 * that the field is fine. Apart from the password and the terms, a message comes from an ordered
 * list of rules of which the first broken one wins, so a field shows one problem at a time. Both
 * addresses share one set of rules, which the two validators spread into their results. The
 * validators only read the data passed in; `useStepRecord` calls them from `check` and stores what
 * they return. The logo is judged separately, when a file is chosen.
 */
import { STAFF_PIN_LENGTH } from '../../core/auth/rules.ts'
import { type FieldErrors, isValidEmail, isValidIndianMobile } from '../fieldRules.ts'
import { passwordRuleErrors } from '../passwordRules.ts'
import {
  type AddressData,
  type AdminStepData,
  INDIA_STATES,
  type InstituteAddressData,
  type InstituteStepData,
  type SecurityStepData,
} from './stepRecords.ts'

/**
 * One letter or digit, then 2 to 31 more characters, so 3 to 32 in all. 'a-1' passes; '-a1' fails
 * on its first character, although `instituteCodeText` leaves it as it is.
 */
export const INSTITUTE_CODE = /^[A-Za-z0-9][A-Za-z0-9_-]{2,31}$/

/** Removes characters that an institute code cannot contain, and cuts it to 32. */
export const instituteCodeText = (text: string) => text.replace(/[^A-Za-z0-9_-]/g, '').slice(0, 32)

type Rule = [isBroken: boolean, message: string]
/**
 * The order of the rules is their priority: an empty institute name is also shorter than 3
 * characters, but gets "is required" because that rule comes first. All conditions are computed
 * before the call, so a later one must cope with input that an earlier one rejects. Gives
 * undefined if no rule is broken.
 */
const firstBroken = (...rules: Rule[]) => rules.find(([isBroken]) => isBroken)?.[1]

const isBlank = (text: string) => text.trim() === ''
const required = (text: string, name: string): Rule => [isBlank(text), `${name} is required`]
/**
 * Tests the trimmed text, so spaces around a value do not break the rule.
 */
const unless = (form: RegExp, text: string, message: string): Rule => [!form.test(text.trim()), message]

export function validateInstituteStep(data: InstituteStepData): FieldErrors<InstituteStepData> {
  const { instituteName, instituteCode, schoolPhone, schoolEmail, website } = data
  // The second form lets landlines and foreign numbers through: an optional +, then 8 to 18
  // digits, spaces or hyphens. Separators count towards the length, so '080-2345 6789' has 13.
  const isPhone = isValidIndianMobile(schoolPhone) || /^\+?[\d\s-]{8,18}$/.test(schoolPhone.trim())
  // The protocol is optional, but a dot is needed: 'school.edu.in/about' passes, 'localhost' does
  // not. A port is refused too, as in 'school.in:8080'.
  const webAddress = /^(https?:\/\/)?([\w-]+\.)+[\w-]+(\/.*)?$/
  return {
    instituteName: firstBroken(required(instituteName, 'Institute name'), [
      instituteName.trim().length < 3,
      'Must be at least 3 characters',
    ]),
    instituteCode: firstBroken(
      required(instituteCode, 'Institute code'),
      unless(INSTITUTE_CODE, instituteCode, '3–32 characters: letters, numbers, - or _'),
    ),
    instituteType: firstBroken([!data.instituteType, 'Please select institute type']),
    educationBoard: firstBroken([!data.educationBoard, 'Please select education board']),
    schoolPhone: firstBroken(required(schoolPhone, 'School number'), [!isPhone, 'Enter a valid school phone number']),
    schoolEmail: firstBroken(required(schoolEmail, 'School email'), [
      !isValidEmail(schoolEmail),
      'Enter a valid school email',
    ]),
    website: isBlank(website) ? undefined : firstBroken(unless(webAddress, website, 'Enter a valid website URL')),
  }
}

/**
 * The pin code is tested untrimmed, so '560001 ' with a trailing space is refused. For a country
 * other than India, any state that is not blank will do.
 */
const validateAddress = ({ country, state, district, city, pincode }: AddressData): FieldErrors<AddressData> => ({
  country: firstBroken(required(country, 'Country')),
  // Treat a state typed for another country as missing, because the list of India's states cannot show it.
  state: firstBroken(required(country === 'India' && !INDIA_STATES.includes(state) ? '' : state, 'State')),
  district: firstBroken(required(district, 'District')),
  city: firstBroken(required(city, 'City')),
  pincode: firstBroken(required(pincode, 'Pin code'), [!/^\d{6}$/.test(pincode), 'Enter a valid 6-digit pin code']),
})

export const validateInstituteAddressStep = (data: InstituteAddressData): FieldErrors<InstituteAddressData> => ({
  ...validateAddress(data),
  area: firstBroken(required(data.area, 'Area')),
  street: firstBroken(required(data.street, 'Street')),
})

export const validateAdminStep = (data: AdminStepData): FieldErrors<AdminStepData> => ({
  ...validateAddress(data),
  role: firstBroken([!data.role, 'Please select your role']),
  firstName: firstBroken(required(data.firstName, 'First name')),
  lastName: firstBroken(required(data.lastName, 'Last name')),
  username: firstBroken(
    required(data.username, 'Username'),
    unless(/^[a-zA-Z0-9._-]{3,64}$/, data.username, '3–64 characters: letters, numbers, . _ -'),
  ),
  mobile: firstBroken(required(data.mobile, 'Mobile number'), [
    !isValidIndianMobile(data.mobile),
    'Enter a valid Indian mobile number',
  ]),
  email: firstBroken(required(data.email, 'Email'), [!isValidEmail(data.email), 'Enter a valid email address']),
  address: firstBroken(required(data.address, 'Full address'), [
    data.address.trim().length < 8,
    'Enter a complete address',
  ]),
})

/**
 * `passwordRuleErrors` gives a list, of which only the first message is shown; an empty list
 * yields undefined, which means no error. The repeated password and PIN must match exactly,
 * without trimming.
 */
export function validateSecurityStep(data: SecurityStepData): FieldErrors<SecurityStepData> {
  const { password, confirmPassword, pin, confirmPin, acceptTerms } = data
  return {
    password: password ? passwordRuleErrors(password)[0] : 'Password is required',
    confirmPassword: firstBroken(
      [!confirmPassword, 'Please re-enter your password'],
      [confirmPassword !== password, 'Passwords do not match'],
    ),
    pin: firstBroken(required(pin, 'Security PIN'), [
      pin.length !== STAFF_PIN_LENGTH,
      `PIN must be exactly ${STAFF_PIN_LENGTH} digits`,
    ]),
    confirmPin: firstBroken([!confirmPin, 'Please re-enter your PIN'], [confirmPin !== pin, 'PINs do not match']),
    acceptTerms: acceptTerms ? undefined : 'You must accept the terms to continue',
  }
}

/**
 * 2,097,152 bytes. A file of exactly this size is still accepted.
 */
const LOGO_MAX_BYTES = 2 * 1024 * 1024

/**
 * Returns why a logo is refused, or null if it is accepted. Checked when the file is chosen, not when the step is
 * submitted, because the logo is optional.
 */
export function logoRefusal({ type, size }: Pick<File, 'type' | 'size'>) {
  // Browsers report '' as the type of a file they cannot identify, so such a file is refused here
  // whatever its size.
  if (!type.startsWith('image/')) return 'Choose a PNG, JPG, or SVG image.'
  return size > LOGO_MAX_BYTES ? 'Logo must be 2 MB or smaller.' : null
}
