/*
 * Passes one `Api` object to seven functions in turn, so that the routes for sign-in,
 * registration, the signed-in user, institutes, access roles and push devices share the same API.
 */
import { accessRoles } from './identity/accessRoles.ts'
import { institutes } from './identity/institutes.ts'
import { signedInUser } from './identity/me.ts'
import { pushDevices } from './identity/pushDevices.ts'
import { registrations } from './identity/registrations.ts'
import { recovery, staffSignIn } from './identity/staffSignIn.ts'
import type { Api } from './kit/api.ts'

/** Accounts, sign-in, institutes and access. */
export function identity(api: Api) {
  staffSignIn(api)
  recovery(api)
  registrations(api)
  signedInUser(api)
  institutes(api)
  accessRoles(api)
  pushDevices(api)
}
