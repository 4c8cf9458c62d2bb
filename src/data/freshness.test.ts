import { expect, test } from 'vitest'
import { today } from '../../standin/kit/time.ts'
import type { AdminQueryRoot } from '../core/query/keys.ts'
import { invalidateAdminCache } from '../core/query/memoryCache.ts'
import { showsChanges } from '../core/query/modules.ts'
import { getAdminQueryClient } from '../core/query/sharedClient.ts'
import type { AdminPages } from '../core/query/useAdminPages.ts'
import type { AdminQuery } from '../core/query/useAdminQuery.ts'
import { openSchool } from './testing.ts'

type MakeQuery = (instituteId: string, about: unknown) => AdminQuery<unknown> | AdminPages<unknown>

/** All modules of `data/`. They export their queries for this test, even if no other module uses them. */
const FILES = import.meta.glob<Record<string, MakeQuery>>(['./**/*.ts', '!./**/*.test.ts'], { eager: true })

/**
 * Maps API paths to the part of the cache that a write to the path marks as changed. The longest matching path counts.
 */
const CHANGES: Record<string, AdminQueryRoot> = {
  'academic-years': 'academic-years',
  'access-assignees': 'permissions',
  'access-roles': 'permissions',
  admissions: 'admissions',
  'alert-rules': 'alerts',
  analytics: 'analytics',
  announcements: 'announcements',
  assets: 'storage',
  attendance: 'attendance',
  careers: 'careers',
  certificates: 'templates',
  classes: 'classes',
  complaints: 'complaints',
  diary: 'diary',
  documents: 'documents',
  enrollments: 'enrollments',
  events: 'events',
  'events/calendar': 'calendar',
  exams: 'exams',
  fees: 'fees',
  homework: 'homework',
  leave: 'leave',
  marks: 'marks',
  memberships: 'accounts',
  messages: 'messages',
  'messages/recipients': 'accounts',
  notifications: 'notifications',
  parents: 'parents',
  'photos/teachers': 'teachers',
  profiles: 'accounts',
  reports: 'reports',
  retention: 'retention',
  'school-alerts': 'alerts',
  roles: 'accounts',
  sections: 'classes',
  staff: 'accounts',
  'staff-attendance': 'teacher-attendance',
  storage: 'storage',
  students: 'students',
  subjects: 'subjects',
  'teacher-performance': 'teacher-performance',
  teachers: 'teachers',
  timetable: 'timetable',
  'timetable/assignments': 'teachers',
  transfers: 'transfers',
  transport: 'transport',
}

function changedBy(request: string): AdminQueryRoot {
  const path = request.slice(1).replace(/\?.*/, '')
  const known = Object.keys(CHANGES).filter((area) => path === area || path.startsWith(`${area}/`))
  const [longest] = known.toSorted((one, other) => other.length - one.length)
  if (!longest) throw new Error(`Nobody knows what changes ${path}: add it to CHANGES.`)
  return CHANGES[longest]!
}

test('every query is read again after a change of whatever it asks for', async () => {
  const school = await openSchool()
  const ids: Record<string, unknown> = {
    classSectionQuery: school.idOf('sections'),
    documentCountsQuery: [{ id: school.idOf('admissionApplications') }],
    marksEntryPages: 'waiting',
    marksSheetQuery: school.idOf('marksEntries'),
    movedStudentsQuery: [school.idOf('students')],
    parentQuery: school.idOf('parents'),
    photoPeopleQuery: 'teacher',
    transportTripQuery: school.idOf('transportTrips'),
    tripParticipantsQuery: school.idOf('transportTrips'),
  }
  const shown: string[] = []
  const forgotten: string[] = []
  for (const [name, makeQuery] of Object.values(FILES).flatMap((file) => Object.entries(file))) {
    if (!/^(?!use|live).*(Query|Pages)$/.test(name)) continue
    const query = makeQuery(school.instituteId, ids[name] ?? today())
    if (query.enabled === false) continue
    invalidateAdminCache('')
    getAdminQueryClient()?.clear()
    school.requests.length = 0
    await ('readPage' in query ? query.readPage(null) : query.queryFn?.())
    const changes = new Set(school.requests.map(changedBy))
    for (const change of changes) {
      const isKnown = showsChanges(query.queryKey, [change])
      ;(isKnown ? shown : forgotten).push(`${name} shows ${change}`)
    }
  }
  expect(forgotten).toEqual([])
  expect(shown).toContain('marksSheetQuery shows exams')
})
