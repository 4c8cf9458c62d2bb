import type { ComponentProps } from 'react'

/** A table that scrolls within its card, while its header stays in view. Its children are the table's head and body. */
export function TableWrap({ children, className = '', ...rest }: ComponentProps<'div'>) {
  return (
    // Focusable, so that it can be scrolled by keyboard.
    <div tabIndex={0} {...rest} className={`tv-table-wrap ${className}`}>
      <table className="tv-table">{children}</table>
    </div>
  )
}
