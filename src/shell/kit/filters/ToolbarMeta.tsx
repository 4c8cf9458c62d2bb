import type { ComponentProps } from 'react'

export function ToolbarMeta({ className = '', ...rest }: ComponentProps<'span'>) {
  return <span {...rest} className={`tv-toolbar-meta ${className}`} />
}
