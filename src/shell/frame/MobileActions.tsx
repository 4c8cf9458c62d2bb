import { type ReactNode, useContext } from 'react'
import { createPortal } from 'react-dom'
import { usePhone } from '../kit/useMediaQuery.ts'
import { MobileActionsSlot } from './MobileActionsPlace.tsx'

/** The page's actions on phones: a bar above the bottom navigation, and a spacer that keeps its place free. */
export function MobileActions({ children }: { children: ReactNode }) {
  const slot = useContext(MobileActionsSlot)
  if (!usePhone()) return null
  const bar = (
    <section aria-label="Page actions" className="tv-mobile-actions-bar">
      {children}
    </section>
  )
  return (
    <>
      <div className="tv-mobile-actions-spacer" aria-hidden />
      {slot ? createPortal(bar, slot) : bar}
    </>
  )
}
