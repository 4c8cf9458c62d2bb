/*
 * Describes what each kind of staff member may do with attendance. A role code is first turned
 * into a persona name, and resolveAttendancePersona then combines the preset of that name with the
 * sections assigned to the person. The presets are constant, and each result is a new object.
 */
import { ATTENDANCE_COORDINATOR_ROLE_ID, type RoutePermissionLevel } from '../../core/access/permissions.ts'
import { normalizeSectionKeys } from '../classes/sectionKeys.ts'

/** What a role may do with attendance, and for which classes. */
interface AttendancePersona {
  label: string
  description: string
  /**
   * In the presets below, whoever can mark also has "full" on the student attendance page, and the
   * others have "read". Keep the two in step when changing a persona.
   */
  canMark: boolean
  canMonitor: boolean
  canView: boolean
  /**
   * Only the two "assigned" modes make resolveAttendancePersona keep section keys. For
   * "own_classes" and "institute" the list comes back empty.
   */
  scopeMode: 'own_classes' | 'assigned_class' | 'assigned_classes' | 'institute'
  routeCaps: {
    /** Permission for the page /student-attendance. */
    studentAttendance: RoutePermissionLevel
    /** Permission for the page /attendance. */
    attendanceInsights: RoutePermissionLevel
  }
}

/**
 * `satisfies` checks each preset against the interface without widening the keys, so the persona
 * names can be derived from the table. A new entry extends AttendancePersonaName by itself.
 */
const ATTENDANCE_PERSONAS = {
  teacher: {
    label: 'Teacher',
    description: 'Mark attendance for own classes only.',
    canMark: true,
    canMonitor: false,
    canView: true,
    scopeMode: 'own_classes',
    routeCaps: { studentAttendance: 'full', attendanceInsights: 'none' },
  },
  class_teacher: {
    label: 'Class Teacher',
    description: 'Mark attendance for the assigned class only.',
    canMark: true,
    canMonitor: false,
    canView: true,
    scopeMode: 'assigned_class',
    routeCaps: { studentAttendance: 'full', attendanceInsights: 'none' },
  },
  attendance_coordinator: {
    label: 'Attendance Coordinator',
    description: 'Mark attendance for assigned classes only.',
    canMark: true,
    canMonitor: true,
    canView: true,
    scopeMode: 'assigned_classes',
    routeCaps: { studentAttendance: 'full', attendanceInsights: 'full' },
  },
  academic_coordinator: {
    label: 'Academic Coordinator',
    description: 'View and monitor attendance — cannot mark (not the Attendance Coordinator role).',
    canMark: false,
    canMonitor: true,
    canView: true,
    scopeMode: 'institute',
    routeCaps: { studentAttendance: 'read', attendanceInsights: 'read' },
  },
  admin: {
    label: 'Admin',
    description: 'Monitor attendance only — cannot mark.',
    canMark: false,
    canMonitor: true,
    canView: true,
    scopeMode: 'institute',
    routeCaps: { studentAttendance: 'read', attendanceInsights: 'full' },
  },
  principal: {
    label: 'Principal',
    description: 'View attendance only — cannot mark or run monitor actions.',
    canMark: false,
    canMonitor: false,
    canView: true,
    scopeMode: 'institute',
    routeCaps: { studentAttendance: 'read', attendanceInsights: 'read' },
  },
} as const satisfies Record<string, AttendancePersona>

export type AttendancePersonaName = keyof typeof ATTENDANCE_PERSONAS

/**
 * The key type admits null and undefined, so a missing role code can be looked up without a check.
 * Two codes share the "admin" persona.
 */
const PERSONA_OF_ROLE = new Map<string | null | undefined, AttendancePersonaName>([
  ['ROL-001', 'principal'],
  ['ROL-002', 'admin'],
  ['ROL-ATT-ADMIN', 'admin'],
  ['ROL-003', 'academic_coordinator'],
  [ATTENDANCE_COORDINATOR_ROLE_ID, 'attendance_coordinator'],
])

export const attendancePersonaForRoleCode = (roleCode: string | null | undefined): AttendancePersonaName =>
  PERSONA_OF_ROLE.get(roleCode) ?? 'admin'

interface PersonaChoice {
  persona: AttendancePersonaName
  /**
   * Leaving this out counts as an empty list.
   */
  assignedSectionKeys?: readonly string[]
}

/** Returns what the persona may do. Drops the assigned sections if the persona is not limited to them. */
export function resolveAttendancePersona({ persona, assignedSectionKeys = [] }: PersonaChoice) {
  // The annotation widens the literal types of the table, so the result has the same type for all
  // personas.
  const preset: AttendancePersona = ATTENDANCE_PERSONAS[persona]
  // With the same keys, "class_teacher" gets them back normalized, while "principal" gets an empty
  // list.
  const isAssigned = preset.scopeMode === 'assigned_class' || preset.scopeMode === 'assigned_classes'
  return { ...preset, persona, assignedSectionKeys: isAssigned ? normalizeSectionKeys(assignedSectionKeys) : [] }
}
