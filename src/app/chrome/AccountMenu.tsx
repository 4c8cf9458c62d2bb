import { Moon, Settings } from 'lucide-react'
import { useThemeMode } from '../../shell/appearance/theme.ts'
import { Popover } from '../../shell/frame/Popover.tsx'
import { Avatar } from '../../shell/kit/Avatar.tsx'
import { AvatarFallback } from '../../shell/kit/AvatarFallback.tsx'
import { Switch } from '../../shell/kit/fields/Switch.tsx'
import { ModuleLink } from './ModuleLink.tsx'
import { SignOutButton } from './SignOutButton.tsx'
import { useAccount } from './useAccount.ts'

/** The round account button at the end of the header, and its menu. */
export function AccountMenu() {
  const account = useAccount()
  const { theme, toggle } = useThemeMode()
  return (
    <>
      <button
        type="button"
        className="tv-account-menu__button"
        aria-label="Account menu"
        popoverTarget="tv-account-menu"
      >
        <Avatar className="tv-account__avatar">
          {/* The style sheet renders the initials, because as text they would differ from the button's accessible
              name. */}
          <AvatarFallback data-initials={account.initials} />
        </Avatar>
      </button>
      <Popover id="tv-account-menu" label="Account menu" className="tv-account-menu">
        <div className="tv-account-menu__head">
          <p className="tv-account__name">{account.name}</p>
          <p className="tv-account__line">{account.contact}</p>
          {account.title && <p className="tv-account-menu__title">{account.title}</p>}
        </div>
        <hr className="tv-divider" />
        {account.mayOpenSettings && (
          <ModuleLink to="/settings" className="tv-menu-row">
            <Settings aria-hidden />
            Settings
          </ModuleLink>
        )}
        <div className="tv-menu-row">
          <Moon aria-hidden />
          Dark mode
          <Switch hidesLabel label="Toggle dark mode" checked={theme === 'dark'} onChange={toggle} />
        </div>
        <hr className="tv-divider" />
        <SignOutButton />
      </Popover>
    </>
  )
}
