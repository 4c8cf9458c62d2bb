import { createContext, type ReactNode, useState } from 'react'

export const MobileActionsSlot = createContext<HTMLElement | null>(null)

/**
 * Around the page: the phone's actions bar is drawn below it. The page slides, and a moving page would carry a fixed
 * bar away with it.
 */
export function MobileActionsPlace({ children }: { children: ReactNode }) {
  const [slot, setSlot] = useState<HTMLElement | null>(null)
  return (
    <MobileActionsSlot value={slot}>
      {children}
      <div ref={setSlot} />
    </MobileActionsSlot>
  )
}
