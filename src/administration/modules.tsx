/*
 * Renders the page on which administrators see the module catalog by group and switch single
 * modules on or off. The catalog is fixed, so its grouping and the list of switchable modules are
 * worked out once at load time, while the current switch positions come from useEnabledModules on
 * each render. The page itself only reads them; saving happens in ModuleToggleCard.
 */
import { ADMIN_MODULE_CATALOG, isToggleableModule, useEnabledModules } from '../core/pages/moduleCatalog.ts'
import { pageLabelFor } from '../core/pages/pageLabels.ts'
import { groupBy } from '../data/byId.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CardHeader } from '../shell/kit/CardHeader.tsx'
import { KpiCard } from '../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../shell/kit/KpiGrid.tsx'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { ModuleToggleCard } from './modules/ModuleToggleCard.tsx'
import './modules/modules.css'

/**
 * Spreading the grouped result gives pairs of group name and modules, which can be both counted
 * and mapped over. The group name serves as the React key, which works because grouping yields
 * each name once.
 */
const groups = [...groupBy(ADMIN_MODULE_CATALOG, ({ group }) => group)]
/**
 * Locked modules are left out here, so they count neither as enabled nor as disabled.
 */
const toggleable = ADMIN_MODULE_CATALOG.filter(isToggleableModule)

/** Switches modules on and off for this device only. The service does not store them. */
function ModulesPage() {
  const enabled = useEnabledModules()
  // An id without an entry counts as off, in line with the strict comparison that sets each card's
  // switch. Enabled and disabled add up to the toggleable modules, not to the catalog: with 20
  // entries, 15 of them toggleable and 12 on, the figures are 12, 3 and 20.
  const enabledCount = toggleable.filter(({ id }) => enabled[id]).length

  return (
    <AppShell
      eyebrow="Operations"
      title={pageLabelFor('/modules')}
      subtitle="Enable or disable modules for this Admin app"
    >
      <PageStack>
        <KpiGrid>
          <KpiCard label="Enabled" value={enabledCount} />
          <KpiCard label="Disabled" value={toggleable.length - enabledCount} />
          <KpiCard label="Catalog" value={ADMIN_MODULE_CATALOG.length} />
          <KpiCard label="Groups" value={groups.length} />
        </KpiGrid>
        {groups.map(([group, modules]) => (
          <Card key={group}>
            <CardHeader title={group} hint={`${modules.length} modules`} />
            <ul className="tv-modules">
              {modules.map((module) => (
                <ModuleToggleCard key={module.id} module={module} on={enabled[module.id] === true} />
              ))}
            </ul>
          </Card>
        ))}
      </PageStack>
    </AppShell>
  )
}

export { ModulesPage as component }
