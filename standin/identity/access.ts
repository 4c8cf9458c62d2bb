import type { AccessRoleRecord } from '../../src/data/administration/accessRoles.ts'
import type { World } from '../world.ts'
import { allPages } from './pages.ts'
import type { Account } from './rows.ts'

/** What an account may do in one institute. */
export interface Access {
  /** True if the account may do everything in the institute, whatever `permissions` says. */
  instituteWide: boolean
  role: AccessRoleRecord | null
  permissions: AccessRoleRecord['permissions']
  assignedSectionKeys: string[]
}

/** Returns what an account may do in an institute, or null if the account has no access to it. */
export function accessOf(world: World, account: Account, instituteId: string): Access | null {
  const institute = world.institutes.get(instituteId)
  const everything = { instituteWide: true, role: null, permissions: allPages('full'), assignedSectionKeys: [] }
  if (!institute || institute.status === 'archived' || account.status !== 'active') return null
  if (account.operator) return everything
  const [membership] = world.memberships.where({ instituteId, userId: account.id, status: 'active' })
  if (!membership || institute.status !== 'active') return null
  const [login] = world.staffLogins.where({ instituteId, userId: account.id })
  const role = world.accessRoles.get(login?.accessRoleId)
  if (role) {
    const instituteWide = role.systemKey === 'principal_root'
    const { permissions } = role
    return { instituteWide, role, permissions, assignedSectionKeys: login?.assignedSectionKeys ?? [] }
  }
  const leads = ['institute_admin', 'principal'].includes(membership.roles[0] ?? '')
  return leads ? everything : { ...everything, instituteWide: false, permissions: allPages('read') }
}

/**
 * The pages that give access to each resource of the API. Users with an access role may use a resource if their role
 * includes one of its pages. If several paths match a request, the longest one counts.
 */
const RESOURCE_PAGES: Record<string, string[]> = {
  'academic-years': ['/academic-management'],
  'enrollments/promote': ['/academic-management'],
  'enrollments/graduate': ['/academic-management'],
  retention: ['/academic-management'],
  transfers: ['/academic-management'],
  classes: ['/classes', '/students'],
  sections: ['/classes', '/students'],
  enrollments: ['/enrollments', '/students', '/classes', '/academic-management'],
  subjects: ['/subjects'],
  timetable: ['/timetable', '/subjects', '/classes'],
  students: ['/students'],
  teachers: ['/teachers', '/classes'],
  parents: ['/parents'],
  photos: ['/photos'],
  attendance: ['/student-attendance', '/attendance'],
  'attendance/config': ['/student-attendance', '/attendance', '/academic-management'],
  'staff-attendance': ['/teacher-attendance'],
  events: ['/calendar', '/events'],
  notifications: ['/notifications'],
  messages: ['/messages'],
  'alert-rules': ['/alerts'],
  'school-alerts': ['/alerts'],
  documents: ['/documents', '/templates'],
  certificates: ['/templates'],
  analytics: ['/', '/analytics', '/attendance'],
  'access-roles': ['/permissions'],
  'access-assignees': ['/permissions'],
  staff: ['/permissions'],
  memberships: ['/accounts'],
  roles: ['/accounts'],
  assets: ['/storage', '/settings', '/events'],
  storage: ['/storage', '/settings', '/events'],
  recycle: ['/storage', '/settings', '/events'],
  institutes: ['/settings', '/academic-management'],
}

/** Pages that give read access to a resource, but no write access. */
const READING_PAGES: Record<string, string[]> = { 'access-assignees': ['/accounts'] }

/** Resources that every member may read, whatever pages their role includes. */
const READ_BY_ALL = [
  'academic-years',
  'classes',
  'sections',
  'subjects',
  'students',
  'teachers',
  'parents',
  'enrollments',
  'timetable',
  'attendance/config',
  'events',
  'photos',
  'institutes',
  'school-alerts/recent',
]

/** Writes that need only read access, such as marking messages as read. */
const SIDE_EFFECTS_OF_READING = ['messages/messages']

const within = (path: string, resource: string) => path === resource || path.startsWith(`${resource}/`)

/** Returns whether an access allows a request. `path` is the part after "/api/v1/". */
export function allows(access: Access, method: string, path: string): boolean {
  const reads = method === 'GET' || SIDE_EFFECTS_OF_READING.some((resource) => within(path, resource))
  if (access.instituteWide || (reads && READ_BY_ALL.some((resource) => within(path, resource)))) return true
  const [resource] = Object.keys(RESOURCE_PAGES)
    .filter((candidate) => within(path, candidate))
    .sort((a, b) => b.length - a.length)
  // Leave, fees, exams and many other resources have the same name as their page.
  const pages = resource ? RESOURCE_PAGES[resource]! : [`/${path.split('/')[0]}`]
  const isOpen = (page: string) => ['full', 'read'].includes(access.permissions[page] ?? 'none')
  if (reads) return [...pages, ...(READING_PAGES[resource ?? ''] ?? [])].some(isOpen)
  return pages.some((page) => access.permissions[page] === 'full')
}
