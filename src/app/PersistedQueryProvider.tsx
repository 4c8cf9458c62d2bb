import { PersistQueryClientProvider } from '@tanstack/react-query-persist-client'
import type { ReactNode } from 'react'
import { adminQueryClient } from '../core/query/client.ts'
import { adminPersistOptions, getAdminQueryPersister } from '../core/query/persistence.ts'

/** Saves the query cache on the device, for this user alone. */
export function PersistedQueryProvider({ userId, children }: { userId: string; children: ReactNode }) {
  return (
    <PersistQueryClientProvider
      client={adminQueryClient()}
      persistOptions={{ persister: getAdminQueryPersister(userId), ...adminPersistOptions }}
    >
      {children}
    </PersistQueryClientProvider>
  )
}
