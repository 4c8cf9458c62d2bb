import { readJson } from '../../core/storage/storage.ts'
import { getTenantScope } from '../../core/tenant/scope.ts'
import {
  departmentLevelLabel,
  findDepartment,
  levelLabelById,
  listClassGroups,
} from '../../data/device/academicStructure.ts'

/** A class section as this device knows it, without the service. */
export interface ClassDirectoryRow {
  id: string
  name: string
  levelId: string
  /** "Grade 10", "MPC · 1st Year" */
  timetableGrade: string
  section: string
  departmentId?: string
  departmentCode?: string
  departmentName?: string
  teacher: string
  students: number
  capacity: number
  room: string
  hasTimetable: boolean
  /** Teacher names by subject. */
  subjectTeacherAssignments: Record<string, string>
}

export function loadClassDirectory(): ClassDirectoryRow[] {
  const stored = readJson(`tavrin.admin.classes.v2.${getTenantScope()}`)
  if (Array.isArray(stored)) {
    return stored.map((row: ClassDirectoryRow) => ({
      ...row,
      subjectTeacherAssignments: row.subjectTeacherAssignments ?? {},
    }))
  }
  return listClassGroups().map(({ displayName, ...group }) => {
    const department = group.departmentId ? findDepartment(group.departmentId) : undefined
    return {
      ...group,
      name: displayName,
      timetableGrade: group.departmentId
        ? departmentLevelLabel(group.departmentId, group.levelId)
        : levelLabelById(group.levelId),
      departmentCode: department?.code,
      departmentName: department?.name,
      subjectTeacherAssignments: {},
    }
  })
}
