/*
 * Hands the one `Api` it receives to five functions in turn, each of which registers the routes of
 * its area; nothing is stored or returned here.
 */
import { alertRules } from './communication/alertRules.ts'
import { announcements } from './communication/announcements.ts'
import { inbox } from './communication/inbox.ts'
import { messages } from './communication/messages.ts'
import { schoolAlerts } from './communication/schoolAlerts.ts'
import type { Api } from './kit/api.ts'

/** The inbox, conversations, announcements and the school's alerts. */
export function communication(api: Api) {
  inbox(api)
  messages(api)
  announcements(api)
  schoolAlerts(api)
  alertRules(api)
}
