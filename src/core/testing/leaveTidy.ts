import { afterAll, vi } from 'vitest'
import { clearApiAccessState } from '../access/readPermissions.ts'
import { changeAuthState } from '../auth/authStore.ts'
import { releasePage } from '../auth/pageUser.ts'
import { invalidateAdminCache } from '../query/memoryCache.ts'
import { getAdminQueryClient } from '../query/sharedClient.ts'

// Test files without a browser share modules and globals. Reset them, so that the next file starts clean.
afterAll(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
  invalidateAdminCache('')
  clearApiAccessState()
  changeAuthState({ user: null })
  releasePage()
  getAdminQueryClient()?.clear()
})
