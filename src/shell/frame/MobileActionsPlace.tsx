import { createContext, type ReactNode, useState } from 'react'

export const MobileActionsSlot = createContext<HTMLElement | null>(null)

/**
 * Wraps the page and renders the phone's actions bar below it. Inside the page, a fixed bar would move with it when the
 * page slides.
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
