import { createContext, type ReactNode, useContext, useMemo } from 'react'
import { useToast } from './toast/useToast.ts'

export interface WriteGuardValue {
  writesAllowed: boolean
  /** Why not. */
  reason: string | null
  /** Runs the action, or tells why it may not run. */
  guardWriteAction: (action: () => unknown) => void
}

const WriteGuardContext = createContext<WriteGuardValue>({
  writesAllowed: true,
  reason: null,
  guardWriteAction: (action) => void action(),
})

interface WriteGuardProviderProps {
  writesAllowed: boolean
  reason: string | null
  children: ReactNode
}

export function WriteGuardProvider({ writesAllowed, reason, children }: WriteGuardProviderProps) {
  const toast = useToast()
  const guard = useMemo<WriteGuardValue>(
    () => ({
      writesAllowed,
      reason,
      guardWriteAction(action) {
        if (writesAllowed) void action()
        else toast(reason ?? 'View only — writes are disabled.')
      },
    }),
    [writesAllowed, reason, toast],
  )
  return <WriteGuardContext value={guard}>{children}</WriteGuardContext>
}

export const useWriteGuard = () => useContext(WriteGuardContext)
