// Types that many records of the service share.

export type Uuid = string
/** "2026-06-05T09:30:00.000Z": UTC, always this form, so that it can be compared as text. */
export type IsoTime = string
/** "09:30"; "09:30:00" occurs too. */
export type ClockTime = string
/** Whole rupees. */
export type Rupees = number
export type ActiveStatus = 'active' | 'inactive'
export type AccessStatus = 'active' | 'hold' | 'suspended'
export type AudienceScope = 'all' | 'students' | 'parents' | 'teachers' | 'classes'
