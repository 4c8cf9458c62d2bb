import type { ReactNode } from 'react'
import { ModalPanel } from './ModalPanel.tsx'

interface SheetProps {
  open: boolean
  onClose: () => void
  /** Title and description are read aloud, not shown. */
  title: string
  description: string
  children: ReactNode
}

/** A panel that rises from the lower edge of a phone, above dialogs too. */
export function Sheet({ open, onClose, title, description, children }: SheetProps) {
  if (!open) return null
  return (
    <ModalPanel aria-label={title} aria-description={description} className="tv-layer__bottom" onClose={onClose}>
      {children}
    </ModalPanel>
  )
}
