import { institutes } from './identity/institutes.ts'
import { signedInUser } from './identity/me.ts'
import { recovery, staffSignIn } from './identity/staffSignIn.ts'
import type { Api } from './kit/api.ts'

/** Accounts, sign-in, institutes and access. */
export function identity(api: Api) {
  staffSignIn(api)
  recovery(api)
  signedInUser(api)
  institutes(api)
}
