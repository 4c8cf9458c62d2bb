import type { ReactNode, Ref } from 'react'

interface PopoverProps {
  /** What the button that opens it names in `popoverTarget`. */
  id: string
  label: string
  className: string
  children: ReactNode
  ref?: Ref<HTMLDivElement>
}

/** A small panel in the browser's top layer. Escape, a press outside and the way to another page close it. */
export function Popover({ id, label, className, children, ref }: PopoverProps) {
  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions, jsx-a11y/click-events-have-key-events -- for the links inside, which keys press as well
    <div
      ref={ref}
      id={id}
      popover="auto"
      role="dialog"
      aria-label={label}
      className={`tv-popover ${className}`}
      onToggle={(event) => {
        event.currentTarget.dataset.state = event.newState
      }}
      onClick={(event) => {
        if (event.target instanceof Element && event.target.closest('a')) {
          event.currentTarget.hidePopover()
        }
      }}
    >
      {children}
    </div>
  )
}
