import { searchFor } from '../../core/format/searchText.ts'
import { type AdmissionListItem, waitsForConversion } from '../../data/admissions/admissions.ts'
import { classDisplayLabel, inClassOrder } from '../../data/classes/classNames.ts'
import { ADMISSION_STAGE_OPTIONS } from './admissionWords.tsx'

export const APPLICATION_FILTERS = { q: '', stage: 'all', class: 'all' }
export type ApplicationFilters = typeof APPLICATION_FILTERS

/** Not a stage of the API: approved applicants who are not students yet. */
export const TO_CONVERT = 'to-convert'

export const STAGE_OPTIONS = [...ADMISSION_STAGE_OPTIONS, { value: TO_CONVERT, label: 'Pending conversion' }]

export function isInStage(application: AdmissionListItem, stage: string) {
  if (stage === TO_CONVERT) return waitsForConversion(application)
  return stage === 'all' || application.stage === stage
}

/** Whether the text is a document count such as "2/3", or the beginning of one, such as "2/". */
export const isDocumentCount = (text: string) => /^\d+\/\d*$/.test(text.trim())

/** Whether to search the ids too. Fewer than eight characters could be a number that users search for. */
const isPartOfId = (text: string) => /^[\da-f-]{8,}$/i.test(text)

/** `documentCounts` is only needed to search for a count such as "2/3". */
export function filterApplications(
  applications: AdmissionListItem[],
  filters: ApplicationFilters,
  documentCounts: Partial<Record<string, string>> = {},
) {
  const text = filters.q.trim().toLowerCase()
  const hasWords = searchFor(filters.q)
  function isFound({ id, instituteId, name, grade, applied }: AdmissionListItem) {
    if (isDocumentCount(text)) return documentCounts[id]?.includes(text) ?? false
    return hasWords([name, grade, applied]) || (isPartOfId(text) && `${id} ${instituteId}`.includes(text))
  }
  return applications.filter(
    (application) =>
      isInStage(application, filters.stage) &&
      (filters.class === 'all' || classDisplayLabel(application.grade) === filters.class) &&
      isFound(application),
  )
}

/** The classes of all applications as filter choices. Spellings such as "Grade 10" and "class 10" become one choice. */
export function classChoices(applications: AdmissionListItem[] = []) {
  const labels = new Set(applications.map(({ grade }) => classDisplayLabel(grade)))
  return [...labels].toSorted(inClassOrder).map((label) => ({ value: label, label }))
}
