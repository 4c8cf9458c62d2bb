import { Link } from '@tanstack/react-router'
import { type CSSProperties, createContext, type ReactNode, useContext } from 'react'
import type { PagePath } from '../../core/pageLabels.ts'
import type { FollowLink } from './useModuleNavigation.ts'

export const FollowLinkContext = createContext<FollowLink>(() => {})

interface ModuleLinkProps {
  to: PagePath
  children: ReactNode
  className: string
  style?: CSSProperties
}

/** A link of the frame. The router marks it as the current page, also for the pages below. */
export function ModuleLink({ to, children, className, style }: ModuleLinkProps) {
  const followLink = useContext(FollowLinkContext)
  return (
    <Link
      to={to}
      preload="intent"
      activeOptions={{ exact: to === '/', includeSearch: false }}
      onClick={(event) => followLink(to, event)}
      className={className}
      style={style}
    >
      {children}
    </Link>
  )
}
