import type { ReactNode } from 'react'

interface CardBodyProps {
  noPadding?: boolean
  className?: string
  children?: ReactNode
}

export function CardBody({ noPadding = false, className, children }: CardBodyProps) {
  return <div className={noPadding ? className : `tv-card-body ${className ?? ''}`}>{children}</div>
}
