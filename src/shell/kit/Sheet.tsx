import { Dialog as Primitive } from 'radix-ui'
import type { ReactNode } from 'react'
import { Dialog, DialogOverlay, DialogPortal, DialogTitle } from './Dialog.tsx'
import { hasOpenMenu } from './floating.ts'

export interface SheetProps {
  open: boolean
  onClose: () => void
  /** Title and description are read aloud, not shown. */
  title: string
  description: string
  children: ReactNode
}

function leaveToMenus(event: Event) {
  if (hasOpenMenu()) event.preventDefault()
}

/** A panel that rises from the lower edge of a phone, above dialogs too. */
export function Sheet({ open, onClose, title, description, children }: SheetProps) {
  return (
    <Dialog open={open} onOpenChange={(next) => next || onClose()}>
      <DialogPortal>
        <DialogOverlay className="tv-sheet-overlay" />
        <Primitive.Content
          className="tv-themed-menu tv-sheet"
          onEscapeKeyDown={leaveToMenus}
          onInteractOutside={leaveToMenus}
        >
          <DialogTitle className="tv-visually-hidden">{title}</DialogTitle>
          <Primitive.Description className="tv-visually-hidden">{description}</Primitive.Description>
          {children}
        </Primitive.Content>
      </DialogPortal>
    </Dialog>
  )
}
