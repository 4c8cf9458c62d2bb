import { institutePage } from '../../shell/frame/institutePage.tsx'
import { ApplicationsCard } from './ApplicationsCard.tsx'
import { APPLICATION_FILTERS } from './applicationFilters.ts'

export const component = institutePage(APPLICATION_FILTERS, ApplicationsCard)
