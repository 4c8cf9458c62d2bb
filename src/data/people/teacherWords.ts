/*
 * Converts between the service's underscored codes and the words that screens use for a teacher's
 * scope, portal access and status. The functions share no state and compare exact strings, so a
 * value with other capitals or stray spaces gets the fallback. List rows in `teachers.ts` are
 * built with the ones that start from the service's values.
 */
import type { PortalAccessLevel, TeacherStatus, TeachingScope } from './teachers.ts'

/**
 * How screens name the service's values for teachers. For an unknown value, each function below returns the result that
 * it names last.
 */
export type TeacherRole = 'activity-coordinator' | 'both' | 'subject-teacher'
export type PortalAccess = 'Faculty + Grading' | 'Faculty only' | 'Read-only'
export type TeacherListStatus = 'active' | 'on-leave' | 'pending'

export function teachingScopeToTeacherRole(scope: string): TeacherRole {
  if (scope === 'activity_coordinator') return 'activity-coordinator'
  return scope === 'dual_role' ? 'both' : 'subject-teacher'
}

export function teacherRoleToTeachingScope(role: string): TeachingScope {
  if (role === 'activity-coordinator') return 'activity_coordinator'
  return role === 'both' ? 'dual_role' : 'subject_teacher'
}

export function portalAccessLevelLabel(level: string): PortalAccess {
  if (level === 'faculty_grading') return 'Faculty + Grading'
  return level === 'faculty_only' ? 'Faculty only' : 'Read-only'
}

export function portalAccessLabelToLevel(label: string): PortalAccessLevel {
  if (label === 'Faculty only') return 'faculty_only'
  return label === 'Read-only' ? 'read_only' : 'faculty_grading'
}

/**
 * Takes both spellings of leave, so a status that is already in the screen's form keeps its
 * meaning.
 */
export function teacherStatusFromApi(status: string): TeacherListStatus {
  if (status === 'on_leave' || status === 'on-leave') return 'on-leave'
  return status === 'pending' ? 'pending' : 'active'
}

/**
 * Knows leave only with the hyphen: pass the screen's value here, not the service's.
 */
export function teacherStatusToApi(status: string): TeacherStatus {
  if (status === 'on-leave') return 'on_leave'
  return status === 'pending' ? 'pending' : 'active'
}
