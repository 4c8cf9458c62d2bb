import { inClassOrder } from '../../data/classNames.ts'
import { getGradeLabels, listClassGroupOptions } from '../../data/device/academicStructure.ts'

/** Who can have an exam: the grades that have classes on this device, else all that it knows. */
export function listExamGradeOptions(): string[] {
  const grades = new Set(listClassGroupOptions().map(({ grade }) => grade))
  return grades.size > 0 ? [...grades].sort(inClassOrder) : getGradeLabels()
}
