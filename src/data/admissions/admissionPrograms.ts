import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type DateKey, formatShortDate } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'

interface Offer {
  id: Uuid
  instituteId: Uuid
  name: string
  slug: string
  seatsAvailable: number
  /** "2026–27" */
  academicYearLabel: string | null
  applicationDeadline: DateKey | null
  description: string | null
}

export interface AdmissionProgramDto extends Offer {
  status: 'draft' | 'published' | 'archived'
  duration: string | null
  eligibility: string | null
  ageCriteria: string | null
  grades: string[]
}

/** Seats that a programme offers, usually for one class. The opening is then named after the class: "Class 10". */
export interface AdmissionOpeningDto extends Offer {
  programId: Uuid
  status: 'draft' | 'open' | 'closed'
}

interface OfferItem extends Pick<Offer, 'id' | 'name' | 'slug' | 'seatsAvailable'> {
  academicYearLabel: string
  applicationDeadline: string
}

export type AdmissionProgramItem = OfferItem & Pick<AdmissionProgramDto, 'status'>
export type AdmissionOpeningItem = OfferItem & Pick<AdmissionOpeningDto, 'status' | 'programId'>

async function listAdmissionPrograms({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<AdmissionProgramDto[]>(withQuery('/api/v1/admissions/programs', { institute_id }))
}

async function listAdmissionOpenings({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<AdmissionOpeningDto[]>(withQuery('/api/v1/admissions/openings', { institute_id }))
}

const offerItem = (offer: Offer, unnamed: string): OfferItem => ({
  id: offer.id,
  name: offer.name?.trim() || unnamed,
  slug: offer.slug,
  seatsAvailable: offer.seatsAvailable,
  academicYearLabel: offer.academicYearLabel?.trim() || '—',
  applicationDeadline: formatShortDate(offer.applicationDeadline),
})

const admissionProgramDtoToItem = (program: AdmissionProgramDto): AdmissionProgramItem => ({
  ...offerItem(program, 'Program'),
  status: program.status,
})

const admissionOpeningDtoToItem = (opening: AdmissionOpeningDto): AdmissionOpeningItem => ({
  ...offerItem(opening, 'Opening'),
  status: opening.status,
  programId: opening.programId,
})

function admissionProgramDtosToItems(programs: AdmissionProgramDto[]): AdmissionProgramItem[] {
  return requireList(programs, 'Admissions programs').map(admissionProgramDtoToItem)
}

function admissionOpeningDtosToItems(openings: AdmissionOpeningDto[]): AdmissionOpeningItem[] {
  return requireList(openings, 'Admissions openings').map(admissionOpeningDtoToItem)
}

export async function loadAdmissionPrograms(instituteId: Uuid | null): Promise<AdminListResult<AdmissionProgramItem>> {
  return loadMappedList(
    instituteId,
    (id) => listAdmissionPrograms({ instituteId: id }),
    admissionProgramDtosToItems,
    'Failed to load admission programs',
  )
}

export async function loadAdmissionOpenings(instituteId: Uuid | null): Promise<AdminListResult<AdmissionOpeningItem>> {
  return loadMappedList(
    instituteId,
    (id) => listAdmissionOpenings({ instituteId: id }),
    admissionOpeningDtosToItems,
    'Failed to load admission openings',
  )
}

export const admissionProgramsQuery = instituteQuery(
  (id) => adminQueryKeys.admissions(id, 'programs'),
  loadAdmissionPrograms,
)

export const admissionOpeningsQuery = instituteQuery(
  (id) => adminQueryKeys.admissions(id, 'openings'),
  loadAdmissionOpenings,
)

export const useAdmissionsProgramsQuery = adminQueryHook(admissionProgramsQuery)
export const useAdmissionsOpeningsQuery = adminQueryHook(admissionOpeningsQuery)
