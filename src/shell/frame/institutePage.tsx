import { useParams } from '@tanstack/react-router'
import type { ComponentType } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../../core/listState.ts'
import { type AddressFilters, useAddressFilters } from '../useAddressFilters.ts'

export interface InstitutePageProps<Filter extends string = never> extends AddressFilters<Record<Filter, string>> {
  /** Null while there is none to work in: the page's list says why, and nothing can be done. */
  instituteId: Uuid | null
  /** Of a page about one record, whose address ends with it. */
  id: string
}

/**
 * Makes the component of a route about the active institute. `filters` names what the page keeps in its address, each
 * with the value that filters nothing. The page starts afresh for another institute or record: no dialog stays open
 * over foreign rows, and nothing begun for one goes on with the other.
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
