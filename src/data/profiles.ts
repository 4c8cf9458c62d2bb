import type { Uuid } from '../core/api/wireTypes.ts'

/** Somebody who can sign in. */
export interface UserProfileDto {
  /** Of the account. */
  id: Uuid
  displayName: string
  phone: string | null
  email: string | null
  avatarUrl: string | null
}
