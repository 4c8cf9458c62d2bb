import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { getDemoProfileId, hasRegisteredTenant } from '../../core/tenant/scope.ts'
import { inClassOrder } from '../classes/classNames.ts'
import { sectionKeyLabel } from '../classes/classSectionLabel.ts'
import { normalizeSectionKey } from '../classes/sectionKeys.ts'
import { demoStructureOf } from './demoStructures.ts'

interface AcademicLevel {
  id: string
  label: string
  shortLabel: string
}

/** A stream of a college. */
export interface AcademicDepartment {
  id: string
  code: string
  name: string
  levelIds: string[]
}

export interface AcademicClassGroup {
  id: string
  levelId: string
  section: string
  departmentId?: string
  displayName: string
  teacher: string
  students: number
  capacity: number
  room: string
  hasTimetable: boolean
}

/** The words, levels and sections of an institute. */
export interface AcademicStructure {
  /** Colleges speak of batches, departments and years where schools have classes. */
  mode: 'school' | 'college'
  levelLabel: string
  departmentLabel: string
  classPageTitle: string
  classPageSubtitle: string
  subjectLabel: string
  subjectsPageTitle: string
  levels: AcademicLevel[]
  /** The letters offered for new sections. */
  sections: string[]
  departments: AcademicDepartment[]
  classGroups: AcademicClassGroup[]
}

interface ClassGroupOption {
  id: string
  grade: string
  section: string
  departmentId?: string
  departmentCode?: string
}

interface ClassSectionKeyOption {
  /** "Class 10::A" */
  key: string
  grade: string
  section: string
  /** "Class 10 · Sec A" */
  label: string
}

export const REGISTERED_TENANT_STRUCTURE: AcademicStructure = {
  mode: 'school',
  levelLabel: 'Grade',
  departmentLabel: 'Department',
  classPageTitle: 'Classes & Sections',
  classPageSubtitle: 'No classes yet — create your first section',
  subjectLabel: 'Subject',
  subjectsPageTitle: 'Subjects & Faculty',
  levels: ['9', '10', '11', '12'].map((id) => ({ id, label: `Grade ${id}`, shortLabel: id })),
  sections: ['A', 'B', 'C', 'D'],
  departments: [],
  classGroups: [],
}

/** Read afresh on every call: the tenant can change in another tab. */
export function getAcademicStructure(): AcademicStructure {
  return hasRegisteredTenant() ? REGISTERED_TENANT_STRUCTURE : demoStructureOf(getDemoProfileId())
}

export const isCollegeMode = () => getAcademicStructure().mode === 'college'
export const getGradeLabels = () => getAcademicStructure().levels.map((level) => level.label)
export const listDepartments = () => getAcademicStructure().departments
export const listClassGroups = () => getAcademicStructure().classGroups

export function levelLabelById(levelId: string): string {
  return getAcademicStructure().levels.find((level) => level.id === levelId)?.label ?? levelId
}

export function findDepartment(id: string): AcademicDepartment | undefined {
  return listDepartments().find((department) => department.id === id)
}

const departmentCodeById = (id: string) => findDepartment(id)?.code ?? id.toUpperCase()

/** "MPC · 1st Year" */
export function departmentLevelLabel(departmentId: string, levelId: string): string {
  return `${departmentCodeById(departmentId)} · ${levelLabelById(levelId)}`
}

export function listClassGroupOptions(): ClassGroupOption[] {
  return listClassGroups().map(({ id, section, levelId, departmentId }) =>
    departmentId
      ? {
          id,
          section,
          grade: departmentLevelLabel(departmentId, levelId),
          departmentId,
          departmentCode: departmentCodeById(departmentId),
        }
      : { id, section, grade: levelLabelById(levelId) },
  )
}

const sectionOption = (grade: string, section: string): ClassSectionKeyOption => ({
  key: `${grade}::${section}`,
  grade,
  section,
  label: classSectionLabel(grade, section),
})

export function listClassSectionOptions(): ClassSectionKeyOption[] {
  const groups = listClassGroupOptions()
  if (groups.length === 0) return getGradeLabels().map((grade) => sectionOption(grade, 'A'))
  return groups
    .map(({ grade, section }) => sectionOption(grade, section))
    .sort((a, b) => inClassOrder(a.grade, b.grade) || (a.section < b.section ? -1 : 1))
}

/** Labels of stored section keys, also of those that the current structure lacks. */
export function sectionKeysToLabels(keys: string[]): string[] {
  const options = listClassSectionOptions()
  const exact = new Map(options.map((option) => [option.key, option.label]))
  // "Class 10::a" and "10::A" mean the same section.
  const loose = new Map(options.map((option) => [normalizeSectionKey(option.key), option.label]))
  return keys.map((key) => exact.get(key) ?? loose.get(normalizeSectionKey(key)) ?? sectionKeyLabel(key))
}
