import { readJson } from '../../core/storage.ts'
import type { AcademicYearListItem } from '../academicYears.ts'

type BuiltInAcademicYear = Omit<AcademicYearListItem, 'code'>

const year = (start: number, status: BuiltInAcademicYear['status']): BuiltInAcademicYear => ({
  id: `ay-${start}-${(start + 1) % 100}`,
  label: `${start}-${start + 1}`,
  startDate: `${start}-04-01`,
  endDate: `${start + 1}-03-31`,
  status,
})

const BUILT_IN_ACADEMIC_YEARS = [
  year(2022, 'completed'),
  year(2023, 'completed'),
  year(2024, 'completed'),
  year(2025, 'completed'),
  year(2026, 'active'),
  year(2027, 'upcoming'),
]

function isYear(value: unknown): value is BuiltInAcademicYear {
  if (typeof value !== 'object' || value === null) return false
  return 'label' in value && typeof value.label === 'string' && 'status' in value
}

/** The years kept on this device, else the built-in ones. */
export function loadLocalAcademicYears(): BuiltInAcademicYear[] {
  const stored = readJson('tavrin.admin.academic-years.v1')
  const years = Array.isArray(stored) ? stored.filter(isYear) : []
  return years.length > 0 ? years : structuredClone(BUILT_IN_ACADEMIC_YEARS)
}
