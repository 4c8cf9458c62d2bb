import { X } from 'lucide-react'
import { type ReactNode, useEffect, useEffectEvent, useId, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { focusFirst, focusLast, useDialogFocus } from './dialogFocus.ts'
import { useEndOfDoubleClick } from './doubleClick.ts'
import { IconButton } from './IconButton.tsx'
import { useScrollLock } from './scrollLock.ts'
import { useRoomAboveKeyboard } from './useRoomAboveKeyboard.ts'
import { attachWheelChaining } from './wheelChaining.ts'

export type ModalSize = 'sm' | 'md' | 'lg' | 'xl'

export interface ModalProps {
  open: boolean
  onClose: () => void
  title: ReactNode
  subtitle?: ReactNode
  footer?: ReactNode
  size?: ModalSize
  children?: ReactNode
}

/** What floats above the dialog and therefore takes Escape first: a kit menu, the search, the photo viewer. */
const ABOVE_DIALOG = '.tv-themed-menu, [role="dialog"][data-state="open"]:not(.tv-modal-dialog)'

export function Modal({ open, ...dialog }: ModalProps) {
  return open ? createPortal(<OpenModal {...dialog} />, document.body) : null
}

function OpenModal({ onClose, title, subtitle, footer, size = 'lg', children }: Omit<ModalProps, 'open'>) {
  // A question may stand over the dialog that asks it.
  const titleId = useId()
  const subtitleId = useId()
  const panel = useRef<HTMLDivElement>(null)
  const body = useRef<HTMLDivElement>(null)
  const overlay = useRef<HTMLDivElement>(null)
  /** Set while a press began where its click must not close the dialog. */
  const ignoreClick = useRef(false)

  /** In the place of another dialog: the page stays as dim as it was. */
  const [takesOver] = useState(() => document.querySelector('.tv-modal-overlay') !== null)

  useScrollLock()
  useDialogFocus(panel)
  useRoomAboveKeyboard(overlay)
  useEndOfDoubleClick()

  useEffect(() => (body.current ? attachWheelChaining(body.current) : undefined), [])

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    if (event.key === 'Escape' && !document.querySelector(ABOVE_DIALOG)) onClose()
  })

  const onPointerDown = useEffectEvent(({ target }: PointerEvent) => {
    if (!(target instanceof Element)) return
    const pressedInside = panel.current?.contains(target) ?? false
    const onlyClosesMenu = target === overlay.current && document.querySelector('.tv-themed-menu') !== null
    ignoreClick.current = pressedInside || onlyClosesMenu
  })

  useEffect(() => {
    // Captured on the window, so that it runs while a menu that closes on the same key is still there.
    window.addEventListener('keydown', onKeyDown, true)
    document.addEventListener('pointerdown', onPointerDown, true)
    return () => {
      window.removeEventListener('keydown', onKeyDown, true)
      document.removeEventListener('pointerdown', onPointerDown, true)
    }
  }, [])

  return (
    <div
      ref={overlay}
      role="presentation"
      className={`tv-modal-overlay tv-modal-backdrop ${takesOver ? 'tv-modal-backdrop--steady' : ''}`}
      onClick={(event) => {
        // Clicks in the dialog are no business of the element that rendered it, a table row for instance.
        event.stopPropagation()
        const ignored = ignoreClick.current || event.target !== event.currentTarget
        ignoreClick.current = false
        if (!ignored) onClose()
      }}
    >
      {/* Whoever tabs past either end comes in again at the other, and never reaches the page behind. */}
      <span tabIndex={0} onFocus={() => focusLast(panel.current)} />
      <div
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-labelledby={titleId}
        aria-describedby={subtitle ? subtitleId : undefined}
        data-state="open"
        tabIndex={-1}
        className={`tv-modal-dialog tv-modal-panel tv-modal-dialog--${size}`}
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
        <div ref={body} className="tv-modal-body tv-form-stack">
          {children}
        </div>
        {footer && <footer className="tv-btn-group tv-modal-footer">{footer}</footer>}
      </div>
      <span tabIndex={0} onFocus={() => focusFirst(panel.current)} />
    </div>
  )
}
