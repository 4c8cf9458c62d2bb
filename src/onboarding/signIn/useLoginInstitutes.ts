import { useCallback, useEffect, useState } from 'react'
import { listStaffLoginInstitutes, type StaffLoginInstitute } from '../../core/auth/staffSignIn.ts'

export type LoginInstitutes = ReturnType<typeof useLoginInstitutes>

export function useLoginInstitutes() {
  const [institutes, setInstitutes] = useState<StaffLoginInstitute[] | 'loading' | Error>('loading')

  const loadInstitutes = useCallback(async () => {
    // Keep an already loaded list while it is reloading, and if reloading fails.
    const unlessKnown = (state: 'loading' | Error) => setInstitutes((known) => (Array.isArray(known) ? known : state))
    unlessKnown('loading')
    await listStaffLoginInstitutes().then(setInstitutes, unlessKnown)
  }, [])

  useEffect(() => {
    const load = () => void loadInstitutes()
    load()
    window.addEventListener('online', load)
    return () => window.removeEventListener('online', load)
  }, [loadInstitutes])

  return { institutes, loadInstitutes }
}
