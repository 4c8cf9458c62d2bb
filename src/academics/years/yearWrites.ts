import { getAdminApiClient } from '../../core/api/admin.ts'
import { toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { sendFirst } from '../../core/api/sendEach.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type DateKey, todayInTimeZone } from '../../core/format/dates.ts'
import type { AcademicYearDto, AcademicYearListItem, AcademicYearStatus } from '../../data/academics/academicYears.ts'
import { statusAfterActive } from './yearRules.ts'

interface AcademicYearInput {
  name: string
  code: string
  startsOn: DateKey
  endsOn: DateKey
  status: AcademicYearStatus
}

const yearPath = (academicYearId: Uuid) => `/api/v1/academic-years/${requireUuid(academicYearId, 'academic_year_id')}`

const yearBody = <Fields extends Partial<AcademicYearInput>>(year: Fields) =>
  toWire({ ...year, name: year.name?.trim(), code: year.code?.trim() })

export async function createAcademicYear(
  year: AcademicYearInput & { instituteId: Uuid },
  client = getAdminApiClient(),
) {
  const instituteId = requireUuid(year.instituteId, 'institute_id')
  const recognise = { like: { name: year.name, code: year.code }, isUnique: true, checkExistingFirst: true }
  return client.post<AcademicYearDto>('/api/v1/academic-years', yearBody({ ...year, instituteId }), { recognise })
}

/** An absent field stays as it is. */
export async function updateAcademicYear(
  academicYearId: Uuid,
  changes: Partial<AcademicYearInput>,
  client = getAdminApiClient(),
) {
  return client.patch<AcademicYearDto>(yearPath(academicYearId), yearBody(changes))
}

export async function deleteAcademicYear(academicYearId: Uuid, client = getAdminApiClient()) {
  await client.delete(yearPath(academicYearId))
}

/** Ends the currently active year, or returns it to the upcoming ones, then activates the given year. */
export async function activateAcademicYear(
  { id }: AcademicYearListItem,
  years: readonly AcademicYearListItem[],
  client = getAdminApiClient(),
) {
  const previous = years.find((year) => year.status === 'active')
  if (previous && previous.id !== id) {
    const status = statusAfterActive(previous, todayInTimeZone())
    await sendFirst(updateAcademicYear(previous.id, { status }, client))
  }
  return updateAcademicYear(id, { status: 'active' }, client)
}
