import { useParams } from '@tanstack/react-router'
import type { ComponentType } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../../core/listState.ts'
import { type AddressFilters, useAddressFilters } from '../search/useAddressFilters.ts'

export interface InstitutePageProps<Filter extends string = never> extends AddressFilters<Record<Filter, string>> {
  /** Null while there is no institute to work in: the page's list says why, and the page offers no actions. */
  instituteId: Uuid | null
  /** Id of the record, for a page whose URL ends with one. */
  id: string
}

/**
 * Makes the component of a route about the active institute. `filters` lists the filters that the page keeps in its
 * URL, each with the value that filters nothing. For another institute or record the page is mounted anew, so that no
 * dialog or half-done change carries over.
 */
export function institutePage<Filter extends string = never>(
  filters: Record<Filter, string>,
  Page: ComponentType<InstitutePageProps<Filter>>,
) {
  return function InstitutePage() {
    const institute = useInstituteContext()
    const { id = '' } = useParams({ strict: false })
    const address = useAddressFilters(filters)
    const { activeInstituteId } = institute
    const instituteId = resolveWritesEnabled(institute) ? activeInstituteId : null
    return <Page key={`${activeInstituteId} ${id}`} instituteId={instituteId} id={id} {...address} />
  }
}
