import { createContext, type ReactNode, useContext } from 'react'
import { type InstituteContextValue, useInstituteContextState } from './useInstituteContextState.ts'

const InstituteContext = createContext<InstituteContextValue | null>(null)

/** Gives all signed-in pages the active institute and the function to change it. */
export function InstituteContextProvider({ children }: { children: ReactNode }) {
  return <InstituteContext value={useInstituteContextState()}>{children}</InstituteContext>
}

export function useInstituteContext(): InstituteContextValue {
  const value = useContext(InstituteContext)
  if (!value) throw new Error('useInstituteContext must be used within InstituteContextProvider')
  return value
}
