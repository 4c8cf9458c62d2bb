import { createContext, type ReactNode, useContext } from 'react'
import { type InstituteContextValue, useInstituteContextState } from './useInstituteContextState.ts'

const InstituteContext = createContext<InstituteContextValue | null>(null)

/** Around all signed-in pages: the institute that the user works in, and the way to another one. */
export function InstituteContextProvider({ children }: { children: ReactNode }) {
  return <InstituteContext value={useInstituteContextState()}>{children}</InstituteContext>
}

export function useInstituteContext(): InstituteContextValue {
  const value = useContext(InstituteContext)
  if (!value) throw new Error('useInstituteContext must be used within InstituteContextProvider')
  return value
}
