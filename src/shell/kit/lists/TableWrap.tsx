import type { ComponentProps } from 'react'

/** A table that scrolls within its card, its head staying in view. Its children are the table's head and body. */
export function TableWrap({ children, className = '', ...rest }: ComponentProps<'div'>) {
  return (
    // The keyboard scrolls only what it can focus.
    <div tabIndex={0} {...rest} className={`tv-table-wrap ${className}`}>
      <table className="tv-table">{children}</table>
    </div>
  )
}
