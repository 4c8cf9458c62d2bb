import type { TeacherFilters } from '../../data/people/teachers.ts'
import { teacherRoleToTeachingScope, teacherStatusToApi } from '../../data/people/teacherWords.ts'

/** The page's filters by URL parameter, each with the default that filters nothing. */
export const TEACHER_FILTERS = { q: '', status: 'all', role: 'all' }
export type TeacherPageFilters = typeof TEACHER_FILTERS

/** The filters as the API expects them. */
export const requestedTeachers = ({ q, status, role }: TeacherPageFilters): TeacherFilters => ({
  q: q.trim() || undefined,
  status: status === 'all' ? undefined : teacherStatusToApi(status),
  teachingScope: role === 'all' ? undefined : teacherRoleToTeachingScope(role),
})
