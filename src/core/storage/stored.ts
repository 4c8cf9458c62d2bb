/**
 * Who stored data belongs to, which decides when it is removed:
 *
 * - `user`: at the sign-out.
 * - `institute`: at the sign-out, and when another institute is opened on the device.
 * - `device`: never.
 * - `sign-in`: the hosted session, which only `takeHostedSession` removes. A tab that follows another tab's sign-out
 *   must not touch it, because a new user may already be signing in there.
 */
export type StoredFor = 'user' | 'institute' | 'device' | 'sign-in'

/** All storage keys of this application and their owners. A star stands for any ending. */
export const STORED_KEYS = {
  'tavrin.admin.supabase.auth.v1*': 'sign-in',
  tv_admin_session_v1: 'user',
  tv_admin_remember: 'user',
  tv_app_unlocked_session_v1: 'user',
  tv_login_flow_session_v1: 'user',
  'tavrin.admin.activeInstituteId.v1': 'user',
  'tavrin.admin.accessPermissions.v1': 'user',
  // The `user` keys from here on contain the names of the user's institutes and of people.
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
  // Contains names and phone numbers of drivers.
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
  'tavrin.admin.clock.v1': 'device',
  'tavrin.text-scale.v1': 'device',
  ovk_text_size: 'device',
  'tavrin.alert-chimes-enabled': 'device',
  'tavrin.admin.quick-actions.usage.v1': 'device',
  // Contains only ids. Stays after a sign-out, so that the next user of the device does not send the same wishes again.
  'tavrin.admin.birthday-wishes.v1': 'device',
  'tavrin.admin.enabledModules.v1': 'device',
  // Changes that wait to be sent. Each contains its user's id, and is sent when that user is signed in again.
  'tavrin.offline-write.v1.*': 'device',
  'tavrin.offline-sync-queue.v1': 'device',
  'tavrin.offline-sync-meta.v1': 'device',
  // Each key contains the user's id. Drafts stay when the service ends the session; a sign-out removes them.
  'tavrin.admin.drafts.v1.*': 'device',
  // Data that an institute has set up on this device, and that exists nowhere else.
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
  // Designs of certificates, stored by the platform's console, and the last numbers of certificates made on this
  // device.
  'tavrin.korvo.certificate-templates.v1': 'device',
  'tavrin.admin.certificate-numbering.v1.*': 'device',
  // Issued certificates, which other applications of the product family on this device show.
  'tavrin.shared.issued-certificates.v1': 'device',
  'tavrin.platform.feedback.v1': 'device',
  // Belongs to the admissions portal, if that shares the host.
  ovk_admissions_openings: 'device',
  tavrin_demo_profile: 'device',
  'tavrin.admin.started-anew.v1': 'device',
} as const satisfies Record<string, StoredFor>

type Matching<Pattern> = Pattern extends `${infer Start}*` ? `${Start}${string}` : Pattern
/** A storage key of this application. New keys have to be added to `STORED_KEYS` first. */
export type StoredKey = Matching<keyof typeof STORED_KEYS>

/** All IndexedDB databases of the application, each with one object store. */
export const STORED_DATABASES = {
  'tavrin-admin': { store: 'query-cache', for: 'user' },
  // The service's last answers, for a page that starts offline.
  'tavrin-admin-last-answers': { store: 'answers', for: 'user' },
  'tavrin-offline-writes': { store: 'deliveries', for: 'device' },
  // The same certificate numbers as in local storage, for tabs that assign some at the same time.
  'tavrin-admin-certificate-numbering': { store: 'numbering', for: 'device' },
  'tavrin-admin-blob-assets': { store: 'assets', for: 'device' },
} as const satisfies Record<string, { store: string; for: StoredFor }>

export type StoredDatabase = keyof typeof STORED_DATABASES
