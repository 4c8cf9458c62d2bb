import { createContext } from 'react'

/** Where alerts stand, below the toasts. */
export const AlertSlot = createContext<HTMLElement | null>(null)
