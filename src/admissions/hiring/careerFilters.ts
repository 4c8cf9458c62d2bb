import { searchFor } from '../../core/format/searchText.ts'
import { type CareerListItem, waitsForHiring } from '../../data/admissions/careers.ts'

export const CAREER_FILTERS = { q: '', stage: 'all' }
export type CareerFilters = typeof CAREER_FILTERS

const UNDECIDED = ['review', 'verification', 'interview']

/** Filters that cover several stages, or only some candidates of a stage. */
const GROUPS: Partial<Record<string, (application: CareerListItem) => boolean>> = {
  all: () => true,
  undecided: ({ stage }) => UNDECIDED.includes(stage),
  'to-hire': waitsForHiring,
}

export const CAREER_GROUP_OPTIONS = [
  { value: 'undecided', label: 'Not decided yet' },
  { value: 'to-hire', label: 'Hire as teacher' },
]

export function filterCareers(applications: CareerListItem[], { q, stage }: CareerFilters) {
  const isFound = searchFor(q)
  const isMeant = GROUPS[stage] ?? ((application: CareerListItem) => application.stage === stage)
  return applications.filter(
    (application) => isMeant(application) && isFound([application.name, application.role, application.applied]),
  )
}
