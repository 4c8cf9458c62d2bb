import { type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { PersistQueryClientProvider } from '@tanstack/react-query-persist-client'
import type { ReactNode } from 'react'
import { useAuth } from '../core/auth/AuthProvider.tsx'
import { adminPersistOptions, adminPersistStorageKey, getAdminQueryPersister } from '../core/query/persistence.ts'

/** Saves the query cache of the signed-in user on the device; nothing is saved while nobody is signed in. */
export function PersistedQueryProvider({ client, children }: { client: QueryClient; children: ReactNode }) {
  const userId = useAuth().user?.id.trim()
  if (!userId) return <QueryClientProvider client={client}>{children}</QueryClientProvider>
  return (
    <PersistQueryClientProvider
      key={adminPersistStorageKey(userId)}
      client={client}
      persistOptions={{ persister: getAdminQueryPersister(userId), ...adminPersistOptions }}
    >
      {children}
    </PersistQueryClientProvider>
  )
}
