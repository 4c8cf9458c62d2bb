import { createContext } from 'react'

/**
 * Where the phone's actions bar is drawn. The page slides, and a moving page would carry a fixed bar away with it,
 * so the frame offers a place of its own.
 */
export const MobileActionsSlot = createContext<HTMLElement | null>(null)
