import { afterAll, vi } from 'vitest'
import { clearApiAccessState } from '../access/readPermissions.ts'
import { invalidateAdminCache } from '../query/memoryCache.ts'
import { getAdminQueryClient } from '../query/sharedClient.ts'

// The files of plain functions share modules and globals. The next one must not meet what this one has put in place.
afterAll(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
  invalidateAdminCache('')
  clearApiAccessState()
  getAdminQueryClient()?.clear()
})
