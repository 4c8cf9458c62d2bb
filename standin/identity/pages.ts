/*
 * Builds permission maps, which assign a level to page paths, and defines the system roles with
 * them. `openInstitute` copies these roles into each new institute, and `accessOf` uses `allPages`
 * for accounts without an access role. In the maps below, `allPages` sets a level for the whole
 * menu and `level` then overrides single pages, so the order of the spreads decides the result.
 */
import type { RoutePermissionLevel } from '../../src/core/access/permissions.ts'
import { PAGE_LABELS_BY_PATH } from '../../src/core/pages/pageLabels.ts'
import type { AccessRoleRecord } from '../../src/data/administration/accessRoles.ts'

/** The pages that a complete permission map lists: those of the menu. */
const PAGES = Object.keys(PAGE_LABELS_BY_PATH).filter((page) => page !== '/institute' && page !== '/setup')

/**
 * Returns a new object on each call, so callers can extend or change their map without affecting
 * another.
 */
export const allPages = (level: RoutePermissionLevel) =>
  Object.fromEntries(PAGES.map((page) => [page, level])) as AccessRoleRecord['permissions']

/**
 * Returns a partial map to spread after `allPages`; placed before it, its entries would be
 * overwritten. For the vice principal, `/settings` is first `full` and then becomes `read`, so
 * `allows` accepts reading but not writing there.
 */
const level = (value: RoutePermissionLevel, ...pages: string[]) =>
  Object.fromEntries(pages.map((page) => [page, value]))

/** The roles that every institute starts with. They can be edited but not deleted. */
export const SYSTEM_ROLES: Pick<AccessRoleRecord, 'systemKey' | 'name' | 'scope' | 'description' | 'permissions'>[] = [
  {
    systemKey: 'principal_root',
    name: 'Principal',
    scope: 'Whole institute',
    description: 'May do everything.',
    permissions: allPages('full'),
  },
  {
    systemKey: 'vice_principal',
    name: 'Vice Principal',
    scope: 'Whole institute',
    description: 'Runs the school day; accounts and settings are for reading.',
    permissions: { ...allPages('full'), ...level('read', '/permissions', '/accounts', '/settings') },
  },
  {
    systemKey: 'academic_coordinator',
    name: 'Academic Coordinator',
    scope: 'Academics',
    description: 'People, classes, subjects, timetable and exams.',
    permissions: {
      ...allPages('none'),
      ...level('full', '/', '/students', '/teachers', '/photos', '/parents'),
      ...level('full', '/classes', '/enrollments', '/academic-management', '/subjects', '/timetable'),
      ...level('full', '/exams', '/marks', '/homework', '/diary', '/calendar'),
    },
  },
  {
    systemKey: 'attendance_monitor',
    name: 'Attendance Monitor',
    scope: 'Attendance',
    description: 'Registers of students and staff, and leave.',
    permissions: {
      ...allPages('none'),
      ...level('full', '/', '/student-attendance', '/attendance', '/teacher-attendance', '/leave'),
      ...level('read', '/students', '/teachers'),
    },
  },
  {
    systemKey: 'attendance_coordinator',
    name: 'Attendance Coordinator',
    scope: 'Assigned sections',
    description: 'Takes the registers of the assigned sections.',
    permissions: { ...allPages('none'), ...level('full', '/student-attendance') },
  },
]
