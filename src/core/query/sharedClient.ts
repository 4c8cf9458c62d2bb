import type { Query, QueryClient } from '@tanstack/react-query'
import { readActiveInstituteId } from '../institute/activeInstitute.ts'

// Separate from `client.ts`, which creates the query client, because a sign-out must reach the client from pages that
// do not load the query library.

let sharedClient: QueryClient | undefined

export function getAdminQueryClient(): QueryClient | undefined {
  return sharedClient
}

export function shareAdminQueryClient(client: QueryClient) {
  sharedClient = client
}

/**
 * Removes all results, except those of `keptInstituteId`. Queries on screen are reset and load again, because after a
 * plain `clear` their screens would stay loading for ever. After a sign-out, nothing loads again.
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
