import { inClassOrder } from '../../../data/classes/classNames.ts'
import { getGradeLabels, listClassGroupOptions } from '../../../data/device/academicStructure.ts'

/** The grades that can have an exam: those with classes on this device or, if there are none, all known grades. */
export function listExamGradeOptions(): string[] {
  const grades = new Set(listClassGroupOptions().map(({ grade }) => grade))
  return grades.size > 0 ? [...grades].sort(inClassOrder) : getGradeLabels()
}
