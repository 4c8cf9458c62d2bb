import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { IsoTime, Uuid } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { fallbackEntityLabel } from '../entityLabel.ts'
import { firstText } from '../freeText.ts'
import { type AdminListResult, loadMappedList, requireList } from '../loading.ts'

export type CareerStatus =
  | 'submitted'
  | 'under_review'
  | 'shortlisted'
  | 'assessment'
  | 'demo_class'
  | 'interview_scheduled'
  | 'interview_completed'
  | 'offer_sent'
  | 'offer_accepted'
  | 'selected'
  | 'on_hold'
  | 'rejected'
  | 'withdrawn'

export type CareerStage = 'review' | 'verification' | 'interview' | 'approved' | 'waitlist' | 'rejected'

export interface CareerApplicationDto {
  id: Uuid
  instituteId: Uuid
  jobId: Uuid
  applicantUserId: Uuid | null
  status: CareerStatus
  submittedAt: IsoTime | null
  createdAt: IsoTime
  /** Set once the candidate has become a teacher. */
  convertedTeacherId: Uuid | null
  /** What the candidate typed into the portal. */
  payload: Partial<
    Record<'name' | 'fullName' | 'candidateName' | 'displayName' | 'role' | 'jobTitle' | 'title' | 'position', string>
  >
}

export interface CareerJobDto {
  id: Uuid
  instituteId: Uuid
  title: string
  slug: string
  description: string | null
  category: string | null
  status: 'draft' | 'open' | 'closed'
  employmentType: 'full_time' | 'part_time' | 'contract'
  workMode: 'onsite' | 'remote' | 'hybrid'
  locationLabel: string | null
  openingsCount: number
}

export interface CareerListItem {
  id: Uuid
  name: string
  role: string
  stage: CareerStage
  applied: string
  jobId: Uuid
  convertedTeacherId: Uuid | null
}

export interface CareerJobItem extends Pick<CareerJobDto, 'id' | 'title' | 'status' | 'openingsCount'> {
  category: string
  employmentTypeLabel: string
  workModeLabel: string
  locationLabel: string
}

export async function listCareerApplications({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<CareerApplicationDto[]>(withQuery('/api/v1/careers/applications', { institute_id }))
}

async function listCareerJobs({ instituteId }: { instituteId: Uuid }, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<CareerJobDto[]>(withQuery('/api/v1/careers/jobs', { institute_id }))
}

const STAGES: Partial<Record<string, CareerStage>> = {
  shortlisted: 'verification',
  assessment: 'verification',
  demo_class: 'interview',
  interview_scheduled: 'interview',
  interview_completed: 'interview',
  offer_sent: 'interview',
  offer_accepted: 'approved',
  selected: 'approved',
  on_hold: 'waitlist',
  rejected: 'rejected',
  withdrawn: 'rejected',
}

export const careersStatusToStage = (status: string): CareerStage => STAGES[status] ?? 'review'

function careerApplicationDtoToListItem(application: CareerApplicationDto): CareerListItem {
  const { id, jobId, applicantUserId, status, submittedAt, createdAt, payload } = application
  return {
    id,
    name:
      firstText(payload, 'name', 'fullName', 'candidateName', 'displayName') ||
      fallbackEntityLabel(applicantUserId, 'Candidate'),
    role: firstText(payload, 'role', 'jobTitle', 'title', 'position') || fallbackEntityLabel(jobId, 'Job'),
    stage: careersStatusToStage(status),
    applied: formatShortDate(submittedAt ?? createdAt),
    jobId,
    convertedTeacherId: application.convertedTeacherId ?? null,
  }
}

/** Whether the candidate is selected or has accepted the offer, but is not yet a teacher. */
export const waitsForHiring = ({ stage, convertedTeacherId }: CareerListItem) =>
  stage === 'approved' && !convertedTeacherId

const CAREER_EMPLOYMENT_TYPE_LABELS: Record<string, string> = {
  full_time: 'Full time',
  part_time: 'Part time',
  contract: 'Contract',
}

const CAREER_WORK_MODE_LABELS: Record<string, string> = {
  onsite: 'On-site',
  remote: 'Remote',
  hybrid: 'Hybrid',
}

function careerJobDtoToItem(job: CareerJobDto): CareerJobItem {
  return {
    id: job.id,
    title: job.title?.trim() || 'Job',
    category: job.category?.trim() || '—',
    status: job.status,
    employmentTypeLabel: CAREER_EMPLOYMENT_TYPE_LABELS[job.employmentType] ?? job.employmentType,
    workModeLabel: CAREER_WORK_MODE_LABELS[job.workMode] ?? job.workMode,
    locationLabel: job.locationLabel?.trim() || '—',
    openingsCount: job.openingsCount,
  }
}

function careerApplicationDtosToListItems(applications: CareerApplicationDto[]): CareerListItem[] {
  return requireList(applications, 'Careers').map(careerApplicationDtoToListItem)
}

function careerJobDtosToItems(jobs: CareerJobDto[]): CareerJobItem[] {
  return requireList(jobs, 'Careers jobs').map(careerJobDtoToItem)
}

export async function loadCareerApplications(instituteId: Uuid | null): Promise<AdminListResult<CareerListItem>> {
  return loadMappedList(
    instituteId,
    (id) => listCareerApplications({ instituteId: id }),
    careerApplicationDtosToListItems,
    'Failed to load career applications',
  )
}

export async function loadCareerJobs(instituteId: Uuid | null): Promise<AdminListResult<CareerJobItem>> {
  return loadMappedList(
    instituteId,
    (id) => listCareerJobs({ instituteId: id }),
    careerJobDtosToItems,
    'Failed to load career jobs',
  )
}

export const careersQuery = instituteQuery(adminQueryKeys.careers, loadCareerApplications)
export const careerJobsQuery = instituteQuery((id) => adminQueryKeys.careers(id, 'jobs'), loadCareerJobs)

export const useCareersListQuery = adminQueryHook(careersQuery)
export const useCareerJobsQuery = adminQueryHook(careerJobsQuery)
