/*
 * Shows one module as a list item with its icon, description and either a switch or a mark that it
 * is always on. The parent passes the current position in, and a click goes through the write
 * guard, saves the new position to the stored map and then confirms it with a toast. The card
 * keeps no state of its own, so its look changes only when the parent passes a new value for on or
 * the location hash changes.
 */
import { useLocation } from '@tanstack/react-router'
import { KeyRound } from 'lucide-react'
import {
  type AdminModuleEntry,
  isToggleableModule,
  readEnabledModules,
  saveEnabledModules,
} from '../../core/pages/moduleCatalog.ts'
import { ADMIN_NAV_SECTIONS } from '../../core/pages/navigation.ts'
import { moduleAccentFor } from '../../shell/frame/accents.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Switch } from '../../shell/kit/fields/Switch.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWriteGuard } from '../../shell/writes/writeGuard.tsx'

/**
 * Built once from the navigation so that a card shows the same icon as its menu entry. The
 * template literal turns the typed route into a plain string, which lets any catalog route be
 * looked up. If two items share a route, the later icon wins; a route without a navigation item
 * gets the key icon in the markup below.
 */
const iconByRoute = new Map(ADMIN_NAV_SECTIONS.flatMap(({ items }) => items.map(({ to, icon }) => [`${to}`, icon])))

interface ModuleToggleCardProps {
  module: AdminModuleEntry
  on: boolean
}

/**
 * The module id doubles as the element id and as the hash that links use, so renaming an id breaks
 * existing links to the card. The location is reduced to a boolean, which means that a hash change
 * re-renders only the cards whose match changes.
 */
export function ModuleToggleCard({ module, on }: ModuleToggleCardProps) {
  const { id, label, route, description } = module
  const { guardWriteAction } = useWriteGuard()
  const toast = useToast()
  // Links lead to the switch of one module: `/modules#storage`.
  const isLinked = useLocation({ select: ({ hash }) => hash === id })
  // Decides between switch and fixed text in three places below. A locked card never renders the
  // switch, so toggle cannot be reached from it.
  const isLocked = !isToggleableModule(module)

  // Saving and the toast sit in the same guarded callback, so no success message appears for a
  // change that the guard did not let run.
  const toggle = () =>
    guardWriteAction(() => {
      // The stored map is read at the moment of the click and only this id is replaced, which
      // keeps changes that other cards have saved since this one rendered.
      saveEnabledModules({ ...readEnabledModules(), [id]: !on })
      // Here on is still the value from before the click, so the wording is reversed on purpose: a
      // module that was on is reported as disabled.
      toast(`${label} ${on ? 'disabled' : 'enabled'} in Admin`, 'success')
    })

  return (
    <li
      id={id}
      className={`tv-module-card ${on ? '' : 'tv-module-card--off'} ${isLinked ? 'tv-module-card--linked' : ''}`}
    >
      <IconChip
        icon={iconByRoute.get(route) ?? KeyRound}
        accent={on ? moduleAccentFor(route) : undefined}
        variant="disabled"
      />
      <div>
        <p className="tv-row">
          <span className="tv-strong">{label}</span>
          {isLocked ? <Badge tone="info">Always on</Badge> : !on && <Badge>Disabled</Badge>}
        </p>
        <p className="tv-muted tv-text-tiny">{description}</p>
      </div>
      <div className="tv-module-card__state">
        {isLocked ? '—' : <Switch label={label} hidesLabel checked={on} onChange={toggle} />}
        <span className="tv-muted tv-text-tiny">{isLocked ? 'Required' : on ? 'Enabled' : 'Disabled in Admin'}</span>
      </div>
    </li>
  )
}
