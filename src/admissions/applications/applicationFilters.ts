import { inNumericOrder } from '../../core/format/inNumericOrder.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { type AdmissionListItem, waitsForConversion } from '../../data/admissions.ts'
import { classDisplayLabel } from '../../data/classNames.ts'

export const APPLICATION_FILTERS = { q: '', stage: 'all', class: 'all' }
export type ApplicationFilters = typeof APPLICATION_FILTERS

/** No stage of the service's: the approved applicants who are not students yet. */
export const TO_CONVERT = 'to-convert'

export function filterApplications(applications: AdmissionListItem[], filters: ApplicationFilters) {
  const isFound = searchFor(filters.q)
  const isInStage = (application: AdmissionListItem) =>
    filters.stage === 'all' ||
    (filters.stage === TO_CONVERT ? waitsForConversion(application) : application.stage === filters.stage)
  return applications.filter(
    (application) =>
      isInStage(application) &&
      (filters.class === 'all' || classDisplayLabel(application.grade) === filters.class) &&
      isFound([application.name, application.grade, application.applied, application.id]),
  )
}

/** Families write "Grade 10" and "class 10". */
export function classChoices(applications: AdmissionListItem[]) {
  const labels = new Set(applications.map(({ grade }) => classDisplayLabel(grade)))
  return [...labels].toSorted(inNumericOrder).map((label) => ({ value: label, label }))
}
