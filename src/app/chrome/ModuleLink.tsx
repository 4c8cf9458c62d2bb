import { Link } from '@tanstack/react-router'
import { type CSSProperties, createContext, type ReactNode, useContext } from 'react'
import type { PagePath } from '../../core/pages/adminPages.ts'
import type { FollowLink } from './useModuleNavigation.ts'

export const FollowLinkContext = createContext<FollowLink>(() => {})

interface ModuleLinkProps {
  to: PagePath
  children: ReactNode
  className: string
  style?: CSSProperties
}

/**
 * A link in the menu or the bottom navigation. The router marks the link as current on the linked page and on the pages
 * below that page.
 */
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
