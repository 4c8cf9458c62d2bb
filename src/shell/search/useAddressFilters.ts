import { useNavigate, useSearch } from '@tanstack/react-router'
import { useEffect, useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'

type Filters = Record<string, string>
type Address = Record<string, unknown>

const WHOLE_NUMBER = /^(0|[1-9]\d{0,8})$/

/** Keeps a filter that is not set out of the URL: returns undefined for "all". */
export const unlessAll = (value: string) => (value === 'all' ? undefined : value)

/** Whole numbers are stored as numbers, because the router would put quotation marks around them as texts. */
const toAddress = (value: string) => (WHOLE_NUMBER.test(value) ? Number(value) : value)

const isText = (value: unknown) => typeof value === 'string' || typeof value === 'number'

export function addressWithFilters(address: Address, filters: Filters, defaults: Filters): Address {
  const kept = Object.entries(address).filter(([name]) => !(name in filters))
  const set = Object.entries(filters).filter(([name, value]) => value !== defaults[name])
  return Object.fromEntries<unknown>([...kept, ...set.map(([name, value]) => [name, toAddress(value)] as const)])
}

export function filtersOfAddress<Known extends Filters>(address: Address, defaults: Known): Known {
  const valueOf = (name: string, standard: string) => (isText(address[name]) ? String(address[name]) : standard)
  return Object.fromEntries(Object.entries(defaults).map(([name, value]) => [name, valueOf(name, value)])) as Known
}

export interface AddressFilters<Known extends Filters> {
  filters: Known
  /**
   * Changes filters without asking about unsaved changes, so the page must keep its forms and what is typed in them. To
   * show another form instead, use a link, as in `HubPage`.
   */
  setFilters: (changes: Partial<Known>) => void
  /** Whether any filter is set. */
  isFiltered: boolean
}

/**
 * The filters of a list, kept in the page's URL: a reload, the back button and a link to a colleague show the same
 * rows. Another institute has other classes and people, so changing the active institute clears the filters.
 */
export function useAddressFilters<Known extends Filters>(defaults: Known): AddressFilters<Known> {
  const { activeInstituteId } = useInstituteContext()
  const address = useSearch({ strict: false }) as Address
  const navigate = useNavigate()
  const [ownerId, setOwnerId] = useState(activeInstituteId)
  const isForeign = ownerId !== null && activeInstituteId !== null && ownerId !== activeInstituteId

  function write(search: (current: Address) => Address) {
    // The page stays with everything typed on it, so there is no need to ask about unsaved changes.
    return navigate({ to: '.', search: search as never, replace: true, resetScroll: false, ignoreBlocker: true })
  }

  useEffect(() => {
    if (activeInstituteId === null || ownerId === activeInstituteId) return
    const cleared = isForeign ? write((current) => addressWithFilters(current, defaults, defaults)) : Promise.resolve()
    void cleared.then(() => setOwnerId(activeInstituteId))
  })

  const filters = isForeign ? defaults : filtersOfAddress(address, defaults)
  return {
    filters,
    isFiltered: Object.entries(defaults).some(([name, value]) => filters[name]?.trim() !== value),
    setFilters: (changes) => {
      void write((current) => addressWithFilters(current, changes as Filters, defaults))
    },
  }
}
