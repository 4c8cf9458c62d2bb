/*
 * Registers the administration routes, from memberships to product feedback, by handing the same
 * `api` to each module in turn; no state is kept here.
 */
import { productFeedback } from './administration/feedback.ts'
import { memberships } from './administration/memberships.ts'
import { profiles } from './administration/profiles.ts'
import { recycleBin } from './administration/recycleBin.ts'
import { staff } from './administration/staff.ts'
import { storedFiles } from './administration/storedFiles.ts'
import type { Api } from './kit/api.ts'

export function administration(api: Api) {
  memberships(api)
  profiles(api)
  staff(api)
  storedFiles(api)
  recycleBin(api)
  productFeedback(api)
}
