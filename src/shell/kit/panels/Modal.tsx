import { X } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { IconButton } from '../IconButton.tsx'
import { ModalPanel } from './ModalPanel.tsx'
import { attachWheelChaining } from './wheelChaining.ts'

type ModalSize = 'sm' | 'md' | 'lg' | 'xl'

export interface ModalProps {
  open: boolean
  onClose: () => void
  title: ReactNode
  subtitle?: ReactNode
  footer?: ReactNode
  size?: ModalSize
  children?: ReactNode
}

function attachBody(body: HTMLElement | null) {
  // Without a control inside, the body itself must be focusable, so that it can be scrolled by keyboard.
  if (body?.hasChildNodes() && !body.querySelector('a, button, input, select, textarea')) body.tabIndex = 0
  return attachWheelChaining(body)
}

/** A dialog with a title, a body that scrolls, and buttons. */
export function Modal({ open, onClose, title, subtitle, footer, size = 'lg', children }: ModalProps) {
  const titleId = useId()
  const subtitleId = useId()
  if (!open) return null
  return (
    <ModalPanel
      aria-labelledby={titleId}
      aria-describedby={subtitle ? subtitleId : undefined}
      className={`tv-modal-dialog tv-modal-panel tv-modal-dialog--${size}`}
      onClose={onClose}
    >
      <header className="tv-modal-header">
        <div className="tv-modal-header__text">
          <h2 id={titleId} className="tv-modal-header__title">
            {title}
          </h2>
          {subtitle && (
            <p id={subtitleId} className="tv-modal-header__subtitle">
              {subtitle}
            </p>
          )}
        </div>
        <IconButton label="Close dialog" size="sm" className="tv-modal-header__close" onClick={onClose}>
          <X />
        </IconButton>
      </header>
      <div ref={attachBody} className="tv-modal-body tv-form-stack">
        {children}
      </div>
      {footer && <footer className="tv-btn-group tv-modal-footer">{footer}</footer>}
    </ModalPanel>
  )
}
