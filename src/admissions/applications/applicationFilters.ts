import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { type AdmissionListItem, waitsForConversion } from '../../data/admissions.ts'
import { classDisplayLabel } from '../../data/classNames.ts'
import { stageLabel } from './admissionWords.tsx'

export const APPLICATION_FILTERS = { q: '', stage: 'all', class: 'all' }
export type ApplicationFilters = typeof APPLICATION_FILTERS

/** No stage of the service's: the approved applicants who are not students yet. */
export const TO_CONVERT = 'to-convert'

/** In the order in which an application moves. */
const STAGES = [
  'all',
  'submitted',
  'review',
  'verification',
  'parent_confirmation',
  'waitlisted',
  'approved',
  TO_CONVERT,
  'rejected',
  'withdrawn',
]
const OWN_LABELS: Record<string, string> = { all: 'All', [TO_CONVERT]: 'Pending conversion' }

function isInStage(application: AdmissionListItem, stage: string) {
  if (stage === TO_CONVERT) return waitsForConversion(application)
  return stage === 'all' || application.stage === stage
}

/** "Review 84": the pipeline with the applicants that stand at each stage. */
export const stageChoices = (applications: AdmissionListItem[] | undefined) =>
  STAGES.map((value) => {
    const label = OWN_LABELS[value] ?? stageLabel(value)
    const count = applications?.filter((application) => isInStage(application, value)).length
    return { value, label: count === undefined ? label : `${label} ${formatNumber(count)}` }
  })

export function filterApplications(applications: AdmissionListItem[], filters: ApplicationFilters) {
  const isFound = searchFor(filters.q)
  return applications.filter(
    (application) =>
      isInStage(application, filters.stage) &&
      (filters.class === 'all' || classDisplayLabel(application.grade) === filters.class) &&
      // An id is pasted whole: parts of it would turn up among the numbers that people type.
      (application.id === filters.q.trim() || isFound([application.name, application.grade, application.applied])),
  )
}

/** Families write "Grade 10" and "class 10". */
export function classChoices(applications: AdmissionListItem[] = []) {
  const labels = new Set(applications.map(({ grade }) => classDisplayLabel(grade)))
  return [...labels].toSorted(inNumericOrder).map((label) => ({ value: label, label }))
}
