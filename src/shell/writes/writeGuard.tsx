import { createContext, type ReactNode, useContext, useMemo } from 'react'
import { useToast } from '../toast/useToast.ts'

interface WriteGuardValue {
  isReadOnly: boolean
  /** Why nothing may be changed; null when it may. */
  refusal: string | null
  /** Returns whether anything may be changed on this page now. If not, shows why. */
  mayWrite: () => boolean
  /** Runs an action that leads to a change, or shows why it may not be made. `useWrite` checks this by itself. */
  guardWriteAction: (action: () => unknown) => void
}

const WriteGuardContext = createContext<WriteGuardValue>({
  isReadOnly: false,
  refusal: null,
  mayWrite: () => true,
  guardWriteAction: (action) => void action(),
})

interface WriteGuardProviderProps {
  /** Null when changes are allowed. */
  refusal: string | null
  children: ReactNode
}

export function WriteGuardProvider({ refusal, children }: WriteGuardProviderProps) {
  const toast = useToast()
  const guard = useMemo<WriteGuardValue>(() => {
    function mayWrite() {
      if (refusal) toast(refusal)
      return !refusal
    }
    return {
      isReadOnly: refusal !== null,
      refusal,
      mayWrite,
      guardWriteAction(action) {
        if (mayWrite()) void action()
      },
    }
  }, [refusal, toast])
  return <WriteGuardContext value={guard}>{children}</WriteGuardContext>
}

export const useWriteGuard = () => useContext(WriteGuardContext)
