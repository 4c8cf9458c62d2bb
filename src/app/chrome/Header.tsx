import { Menu, Moon, Search, Sun } from 'lucide-react'
import { use } from 'react'
import { NotificationBell } from '../../notifications/NotificationBell.tsx'
import { SetupHeaderNudge } from '../../onboarding/setup/SetupHeaderNudge.tsx'
import { useThemeMode } from '../../shell/appearance/theme.ts'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { ProgressLine } from '../ProgressLine.tsx'
import { AccountMenu } from './AccountMenu.tsx'
import { FollowLinkContext } from './ModuleLink.tsx'

interface HeaderProps {
  onOpenMenu: () => void
  onOpenSearch: () => void
}

export function Header({ onOpenMenu, onOpenSearch }: HeaderProps) {
  const { theme, toggle } = useThemeMode()
  return (
    <header className="tv-header" data-admin-nav>
      <IconButton label="Open navigation menu" className="tv-header__menu" onClick={onOpenMenu}>
        <Menu />
      </IconButton>
      <p className="tv-header__brand">Tavrin Admin</p>
      <div className="tv-header__tools">
        <IconButton label="Open search" className="tv-header__search-icon" onClick={onOpenSearch}>
          <Search />
        </IconButton>
        <button type="button" className="tv-header__search" onClick={onOpenSearch}>
          <Search aria-hidden />
          Search…
          <kbd className="tv-header__key">Ctrl K</kbd>
        </button>
        <SetupHeaderNudge />
        <IconButton label="Toggle theme" className="tv-header__theme" onClick={toggle}>
          {theme === 'dark' ? <Sun /> : <Moon />}
        </IconButton>
        <NotificationBell onModuleLinkClick={use(FollowLinkContext)} />
        <AccountMenu />
      </div>
      <ProgressLine />
    </header>
  )
}
