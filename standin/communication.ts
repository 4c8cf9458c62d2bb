import { inbox } from './communication/inbox.ts'
import { schoolAlerts } from './communication/schoolAlerts.ts'
import type { Api } from './kit/api.ts'

/** The inbox and the school's alerts. */
export function communication(api: Api) {
  inbox(api)
  schoolAlerts(api)
}
