import type { QueryClient } from '@tanstack/react-query'
import { readActiveInstituteId } from '../institute/activeInstitute.ts'
import { isDeviceOnline } from '../online.ts'

interface LoaderInput {
  context: { queryClient: QueryClient }
}

/**
 * A route's loader that starts the data of a page while its code is still on the way, also when the pointer only comes
 * near a link. The page waits for neither outcome: its own hooks take over what has begun.
 *
 *     loader: startingData(async (client, instituteId) => {
 *       const { academicYearsQuery } = await import('../data/academicYears.ts')
 *       prefetchAdminQuery(client, academicYearsQuery(instituteId))
 *     })
 */
export const startingData =
  (start: (client: QueryClient, instituteId: string) => Promise<void>) =>
  ({ context }: LoaderInput) => {
    const instituteId = readActiveInstituteId()
    // A part that cannot be fetched now is fetched, or reported, by the page itself.
    if (instituteId && isDeviceOnline()) start(context.queryClient, instituteId).catch(() => undefined)
  }
