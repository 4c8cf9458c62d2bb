import { createContext } from 'react'

/** The element below the toasts that holds the alerts. */
export const AlertSlot = createContext<HTMLElement | null>(null)
