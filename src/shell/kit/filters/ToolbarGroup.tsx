import type { ComponentProps } from 'react'

export function ToolbarGroup({ className = '', ...rest }: ComponentProps<'div'>) {
  return <div {...rest} className={`tv-toolbar-group ${className}`} />
}
