import type { StaffMemberDto } from '../../src/data/staff.ts'
import type { HashedSecret } from '../kit/secrets.ts'

/** Somebody who can sign in, with the profile that others see. */
export interface Account {
  id: string
  /** Unique. Accounts without a mailbox carry a made-up address that ends in ".invalid". */
  email: string
  displayName: string
  phone: string | null
  avatarUrl: string | null
  status: 'active' | 'inactive'
  operator: boolean
  password: HashedSecret
  /** The second secret of a staff sign-in. */
  pin: HashedSecret | null
}

/** An account's place in one institute. */
export interface Membership {
  id: string
  instituteId: string
  userId: string
  status: 'active' | 'invited' | 'suspended' | 'ended'
  roles: string[]
  createdAt: string
  updatedAt: string
}

/** The way into one institute by e-mail, mobile number or login name. It works while the membership is active. */
export interface StaffLogin {
  id: string
  instituteId: string
  userId: string
  displayName: string
  email: string | null
  phone: string | null
  username: string | null
  /** True until the first complete sign-in: a one-time code comes before the password. */
  needsCode: boolean
  accessRoleId: string | null
  linkedTeacherId: string | null
  linkedStaffId: string | null
  assignedSectionKeys: string[]
}

export interface PushDevice {
  /** The token itself: one entry per token. */
  id: string
  userId: string
  app: string
  platform: string
}

/** Somebody who works in the office, the library or the buses. */
export type StaffMember = StaffMemberDto & { instituteId: string }
