import { useMemo } from 'react'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import type { PagePath } from '../../core/pages/adminPages.ts'
import type { NavItem } from '../../core/pages/navigation.ts'
import { useVisibleNavigation, visibleNavigation } from '../../core/pages/useVisibleNavigation.ts'
import { readRecord, writeJson } from '../../core/storage/storage.ts'

const QUICK_ACTION_USAGE_KEY = 'tavrin.admin.quick-actions.usage.v1'
const QUICK_ACTION_LIMIT = 12

/** Order of pages that have been used equally often, such as on first use. */
const QUICK_ACTION_DEFAULT_ORDER: readonly PagePath[] = [
  '/students',
  '/teachers',
  '/student-attendance',
  '/marks',
  '/timetable',
  '/announcements',
  '/complaints',
  '/fees',
  '/admissions',
  '/leave',
  '/templates',
  '/notifications',
]

/** How often each page was opened from the quick actions on this device. */
export const readQuickActionUsage = () => readRecord(QUICK_ACTION_USAGE_KEY)

function countOf(usage: Record<string, unknown>, path: PagePath): number {
  const count = usage[path]
  return typeof count === 'number' && count > 0 ? count : 0
}

export function recordQuickActionUse(path: PagePath) {
  const usage = readQuickActionUsage()
  writeJson(QUICK_ACTION_USAGE_KEY, { ...usage, [path]: countOf(usage, path) + 1 })
}

function placeOf(path: PagePath): number {
  const place = QUICK_ACTION_DEFAULT_ORDER.indexOf(path)
  return place < 0 ? QUICK_ACTION_DEFAULT_ORDER.length : place
}

/** Returns the pages that the user opens most often, the most used first. */
export const rankQuickActions = (items: readonly NavItem[], usage: Record<string, unknown>) =>
  items
    .toSorted((a, b) => countOf(usage, b.to) - countOf(usage, a.to) || placeOf(a.to) - placeOf(b.to))
    .slice(0, QUICK_ACTION_LIMIT)

/** The user's menu without Home. */
export function useQuickActionSections() {
  const sections = useVisibleNavigation(useAuth().user?.accessRoleId)
  return useMemo(() => visibleNavigation(sections, (path) => path !== '/'), [sections])
}
