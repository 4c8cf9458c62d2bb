/**
 * - `user`: forgotten at the sign-out.
 * - `institute`: forgotten then too, and when the device turns to another institute.
 * - `device`: stays.
 * - `sign-in`: the hosted session, which `takeHostedSession` removes before anything else. A tab that follows the
 *   sign-out of another one must not touch it: somebody may be signing in there.
 */
export type StoredFor = 'user' | 'institute' | 'device' | 'sign-in'

/** All that this application keeps in the browser's storage, and for whom. A star stands for any ending. */
export const STORED_KEYS = {
  'tavrin.admin.supabase.auth.v1*': 'sign-in',
  tv_admin_session_v1: 'user',
  tv_admin_remember: 'user',
  tv_app_unlocked_session_v1: 'user',
  tv_login_flow_session_v1: 'user',
  'tavrin.admin.activeInstituteId.v1': 'user',
  'tavrin.admin.accessPermissions.v1': 'user',
  // These name the user's institutes, and the people whom the work was about.
  'tavrin.admin.setup-core-complete.v1:*': 'user',
  'tavrin.platform-readonly.v1': 'user',
  'tavrin.admin.audit-log.v1': 'user',
  'tavrin.phase7.notifications.v1': 'user',
  'tavrin.phase8.notifications.v1': 'user',
  'tavrin.notification-lifecycle.v1': 'user',
  'tavrin.principal-mark-alerts.v1': 'user',
  'tavrin.admin.notification-center.v1': 'user',
  'tavrin.principal-attendance-alerts.v1': 'user',

  'tavrin.admin.activeTenant.v1': 'institute',
  'tavrin.admin.tenantInstituteProfiles.v1': 'institute',
  'tavrin.shared.instituteProfile.v1': 'institute',
  tavrin_institute_profile_overrides: 'institute',
  // Names and phones of drivers.
  'tavrin.transport.ops.v1': 'institute',
  'tavrin.transport.route-setup.v1': 'institute',
  'tavrin.transport.trip-attendance.v1': 'institute',
  'tavrin.transport.notifications.v1': 'institute',
  'tavrin.transport.emergencies.v1': 'institute',
  'tavrin.attendance-registers.v2': 'institute',
  'tavrin.attendance-config.v1': 'institute',
  'tavrin.admin.marks-entries.v1': 'institute',
  'tavrin.admin.calendar-events.v1': 'institute',

  tv_admin_login_institute_id: 'device',
  'velmora-theme': 'device',
  'tavrin.text-scale.v1': 'device',
  ovk_text_size: 'device',
  'tavrin.alert-chimes-enabled': 'device',
  'tavrin.admin.quick-actions.usage.v1': 'device',
  // Ids alone, so that the next user of the device wishes nobody twice.
  'tavrin.admin.birthday-wishes.v1': 'device',
  'tavrin.admin.enabledModules.v1': 'device',
  // Changes that wait for the network. Each names its user, and is sent when that user is back.
  'tavrin.offline-write.v1.*': 'device',
  'tavrin.offline-sync-queue.v1': 'device',
  'tavrin.offline-sync-meta.v1': 'device',
  // Each names its user, who finds them again when the service has ended the session. A sign-out removes them.
  'tavrin.admin.drafts.v1.*': 'device',
  // What an institute has set up here exists on this device alone.
  'tavrin.admin.students.v2.*': 'device',
  'tavrin.admin.parents.v2.*': 'device',
  'tavrin.admin.classes.v2.*': 'device',
  'tavrin.admin.subjects.v2.*': 'device',
  'tavrin.admin.teachers.v2.*': 'device',
  'tavrin.admin.timetables.v2.*': 'device',
  'tavrin.admin.timetable-schedule.v1.*': 'device',
  'tavrin.admin.transport.v2.*': 'device',
  'tavrin.admin.transport.mapProvider': 'device',
  'tavrin.admin.calendarHolidayRules.v1.*': 'device',
  // Designs that the platform's console has put here, and the numbers of certificates that were made here.
  'tavrin.korvo.certificate-templates.v1': 'device',
  'tavrin.admin.certificate-numbering.v1.*': 'device',
  // What the family's applications on this device show of them.
  'tavrin.shared.issued-certificates.v1': 'device',
  'tavrin.platform.feedback.v1': 'device',
  // The admissions portal's own, where it shares the host.
  ovk_admissions_openings: 'device',
  tavrin_demo_profile: 'device',
  'tavrin.admin.started-anew.v1': 'device',
} as const satisfies Record<string, StoredFor>

type Matching<Pattern> = Pattern extends `${infer Start}*` ? `${Start}${string}` : Pattern
/** A new key gets its line in the table first. */
export type StoredKey = Matching<keyof typeof STORED_KEYS>

/** The same for the browser's databases, each with its one object store. */
export const STORED_DATABASES = {
  'tavrin-admin': { store: 'query-cache', for: 'user' },
  // What the service has last said, for a page that starts without network.
  'tavrin-admin-last-answers': { store: 'answers', for: 'user' },
  'tavrin-offline-writes': { store: 'deliveries', for: 'device' },
  // The same numbers as in the storage, for tabs that give some at the same moment.
  'tavrin-admin-certificate-numbering': { store: 'numbering', for: 'device' },
  'tavrin-admin-blob-assets': { store: 'assets', for: 'device' },
} as const satisfies Record<string, { store: string; for: StoredFor }>

export type StoredDatabase = keyof typeof STORED_DATABASES
