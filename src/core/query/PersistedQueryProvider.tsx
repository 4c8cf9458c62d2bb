import { IsRestoringProvider, QueryClientProvider } from '@tanstack/react-query'
import { type ReactNode, useEffect, useState } from 'react'
import { adminQueryClient } from './client.ts'
import { keepQueriesSaved, restoreQueries } from './persistence.ts'

/** Saves the query cache on the device for this user. Queries wait until it is restored. */
export function PersistedQueryProvider({ userId, children }: { userId: string; children: ReactNode }) {
  const client = adminQueryClient()
  const [isRestoring, setIsRestoring] = useState(true)

  useEffect(() => {
    if (!isRestoring) return keepQueriesSaved(client, userId)
    void restoreQueries(client, userId).then(() => setIsRestoring(false))
  }, [client, userId, isRestoring])

  return (
    <QueryClientProvider client={client}>
      <IsRestoringProvider value={isRestoring}>{children}</IsRestoringProvider>
    </QueryClientProvider>
  )
}
