import type { StaffMemberDto } from '../../src/data/people/staff.ts'
import type { HashedSecret } from '../kit/secrets.ts'

/** Somebody who can sign in, with the profile that others see. */
export interface Account {
  id: string
  /** Unique. Accounts without an e-mail address have a made-up one that ends in ".invalid". */
  email: string
  displayName: string
  phone: string | null
  avatarUrl: string | null
  status: 'active' | 'inactive'
  operator: boolean
  password: HashedSecret
  /** Required in addition to the password when staff sign in. */
  pin: HashedSecret | null
}

export interface Membership {
  id: string
  instituteId: string
  userId: string
  status: 'active' | 'invited' | 'suspended' | 'ended'
  roles: string[]
  createdAt: string
  updatedAt: string
}

/** Lets an account sign in to one institute by e-mail, mobile number or login name, while its membership is active. */
export interface StaffLogin {
  id: string
  instituteId: string
  userId: string
  displayName: string
  email: string | null
  phone: string | null
  username: string | null
  /** True until the first complete sign-in, which needs a one-time code in addition to the password. */
  needsCode: boolean
  accessRoleId: string | null
  linkedTeacherId: string | null
  linkedStaffId: string | null
  assignedSectionKeys: string[]
}

export interface PushDevice {
  /** The push token. It is used as the id, so that each token is stored only once. */
  id: string
  userId: string
  app: string
  platform: string
}

/** Somebody who works in the office, the library or transport. */
export type StaffMember = StaffMemberDto & { instituteId: string }
