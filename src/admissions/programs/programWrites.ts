import { getAdminApiClient } from '../../core/api/admin.ts'
import { changedFields, toWire } from '../../core/api/changes.ts'
import { requireUuid } from '../../core/api/ids.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import type { AdmissionOpeningDto, AdmissionProgramDto } from '../../data/admissions/admissionPrograms.ts'

/** The service fills in missing fields. */
interface NewOffer {
  instituteId: Uuid
  name: string
  seatsAvailable: number
  academicYearLabel: string | null
  applicationDeadline?: DateKey
}

interface NewProgram extends NewOffer {
  description: string | null
  publishNow: boolean
}

interface NewOpening extends NewOffer {
  programId: Uuid
  openNow: boolean
}

export async function createAdmissionProgram(program: NewProgram, client = getAdminApiClient()) {
  const { name, seatsAvailable, academicYearLabel } = program
  requireUuid(program.instituteId, 'institute_id')
  return client.post<AdmissionProgramDto>('/api/v1/admissions/programs', toWire(program), {
    recognise: { like: { name, seatsAvailable, academicYearLabel } },
  })
}

export async function createAdmissionOpening(opening: NewOpening, client = getAdminApiClient()) {
  const { name, programId, seatsAvailable, academicYearLabel } = opening
  requireUuid(opening.instituteId, 'institute_id')
  requireUuid(programId, 'program_id')
  return client.post<AdmissionOpeningDto>('/api/v1/admissions/openings', toWire(opening), {
    recognise: { like: { name, programId, seatsAvailable, academicYearLabel } },
  })
}

export async function updateAdmissionProgram(
  programId: Uuid,
  { status }: Partial<Pick<AdmissionProgramDto, 'status'>>,
  client = getAdminApiClient(),
) {
  const id = requireUuid(programId, 'program_id')
  return client.patch<AdmissionProgramDto>(`/api/v1/admissions/programs/${id}`, changedFields({ status }))
}

export async function updateAdmissionOpening(
  openingId: Uuid,
  { status }: Partial<Pick<AdmissionOpeningDto, 'status'>>,
  client = getAdminApiClient(),
) {
  const id = requireUuid(openingId, 'opening_id')
  return client.patch<AdmissionOpeningDto>(`/api/v1/admissions/openings/${id}`, changedFields({ status }))
}
