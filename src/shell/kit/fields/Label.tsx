import type { ComponentProps } from 'react'

export function Label({ className = '', onMouseDown, ...rest }: ComponentProps<'label'>) {
  return (
    // oxlint-disable-next-line jsx-a11y/label-has-associated-control, jsx-a11y/no-noninteractive-element-interactions -- the caller names the control; the handler only keeps the text from being selected
    <label
      {...rest}
      className={`tv-label ${className}`}
      onMouseDown={(event) => {
        if (event.target instanceof Element && event.target.closest('button, input, select, textarea')) return
        onMouseDown?.(event)
        // A double click on a label should not select its text.
        if (!event.defaultPrevented && event.detail > 1) event.preventDefault()
      }}
    />
  )
}
