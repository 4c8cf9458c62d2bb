import type { Query, QueryClient } from '@tanstack/react-query'
import { readActiveInstituteId } from '../institute/activeInstitute.ts'

// Apart from the making of the client: a sign-out must reach it from pages that never load the query library.

let sharedClient: QueryClient | undefined

export function getAdminQueryClient(): QueryClient | undefined {
  return sharedClient
}

export function shareAdminQueryClient(client: QueryClient) {
  sharedClient = client
}

/**
 * Drops every result, except those of an institute that stays. Queries on screen stay in the cache, emptied, and load
 * again: a plain clear would leave their screens loading for ever. After a sign-out there is nothing to load for.
 */
export function clearAdminQueryClient(keptInstituteId?: string) {
  const client = sharedClient
  if (!client) return
  const goes = ({ queryKey }: Query) => keptInstituteId === undefined || queryKey[1] !== keptInstituteId
  client.getMutationCache().clear()
  client.removeQueries({ predicate: (query) => goes(query) && query.getObserversCount() === 0 })
  if (readActiveInstituteId()) void client.resetQueries({ predicate: goes })
  else for (const query of client.getQueryCache().findAll({ predicate: goes })) query.reset()
}
