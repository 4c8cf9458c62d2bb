import type { ReactNode, Ref } from 'react'

interface PopoverProps {
  /** Id of the panel. The button that opens the panel has this id as its `popoverTarget`. */
  id: string
  label: string
  className: string
  children: ReactNode
  ref?: Ref<HTMLDivElement>
}

/** A small panel in the browser's top layer. Escape, a click outside and a link inside close it. */
export function Popover({ id, label, className, children, ref }: PopoverProps) {
  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions, jsx-a11y/click-events-have-key-events -- handles clicks of the links inside, which also work by keyboard
    <div
      ref={ref}
      id={id}
      popover="auto"
      role="dialog"
      aria-label={label}
      className={`tv-popover ${className}`}
      onToggle={({ currentTarget, newState }) => newState === 'open' && focusChosenOption(currentTarget)}
      onClick={(event) => {
        if (event.target instanceof Element && event.target.closest('a')) {
          event.currentTarget.togglePopover(false)
        }
      }}
    >
      {children}
    </div>
  )
}

/** Focuses the chosen option, from which the arrow keys move through the list. */
function focusChosenOption(panel: HTMLElement) {
  const options = [...panel.querySelectorAll<HTMLElement>('[role="option"]')]
  const chosen = options.find((option) => option.ariaSelected === 'true') ?? options[0]
  chosen?.focus()
}
