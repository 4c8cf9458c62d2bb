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

/** A link in menu or navigation. The router also marks it as current for the pages below it. */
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
