import type { ReactNode } from 'react'
import { accentVariables, moduleAccentFor } from './accents.ts'
import { useShownPath } from './routerState.ts'

interface ModuleAccentScopeProps {
  children: ReactNode
  className?: string
  accentPath?: string
}

/** Gives everything inside the colours of a module: that of the current page, or that of `accentPath`. */
export function ModuleAccentScope({ children, className, accentPath }: ModuleAccentScopeProps) {
  const path = useShownPath()
  return (
    <div
      className={className ? `tv-module ${className}` : 'tv-module'}
      style={accentVariables(moduleAccentFor(accentPath ?? path))}
    >
      {children}
    </div>
  )
}
