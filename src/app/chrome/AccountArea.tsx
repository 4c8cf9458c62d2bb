import { ChevronUp, Palette, Settings, UserCog } from 'lucide-react'
import { Popover } from '../../shell/frame/Popover.tsx'
import { Avatar } from '../../shell/kit/Avatar.tsx'
import { AvatarFallback } from '../../shell/kit/AvatarFallback.tsx'
import { ModuleLink } from './ModuleLink.tsx'
import { SignOutButton } from './SignOutButton.tsx'
import { useAccount } from './useAccount.ts'

/** The signed-in user at the bottom of the sidebar, with a menu for settings and sign-out. */
export function AccountArea() {
  const account = useAccount()
  return (
    <div className="tv-account-area">
      <button type="button" className="tv-account-area__button" popoverTarget="tv-account-popover">
        <Avatar className="tv-account__avatar">
          <AvatarFallback>{account.initials}</AvatarFallback>
        </Avatar>
        <span className="tv-account__text">
          <span className="tv-account__name">{account.name}</span>
          <span className="tv-account__line">{account.title}</span>
        </span>
        <ChevronUp aria-hidden className="tv-account-area__chevron" />
      </button>
      <Popover id="tv-account-popover" label="Account" className="tv-account-area__popover">
        <div className="tv-account__head">
          <Avatar className="tv-account__avatar">
            <AvatarFallback>{account.initials}</AvatarFallback>
          </Avatar>
          <div className="tv-account__text">
            <p className="tv-account__name">{account.name}</p>
            <p className="tv-account__line">{account.title}</p>
            <p className="tv-account__line">{account.contact}</p>
          </div>
        </div>
        {account.mayOpenProfile && (
          <>
            <ModuleLink to="/profile-settings" className="tv-menu-row">
              <UserCog aria-hidden />
              Profile Settings
            </ModuleLink>
            <ModuleLink to="/profile-settings" className="tv-menu-row">
              <Palette aria-hidden />
              Appearance
            </ModuleLink>
          </>
        )}
        {account.mayOpenSettings && !account.mayOpenProfile && (
          <ModuleLink to="/settings" className="tv-menu-row">
            <Settings aria-hidden />
            Institute Settings
          </ModuleLink>
        )}
        <SignOutButton />
      </Popover>
    </div>
  )
}
