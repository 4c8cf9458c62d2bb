import { UserPlus } from 'lucide-react'
import { useState } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { type AddressFilters, useAddressFilters } from '../shell/useAddressFilters.ts'
import { useWriteGuard } from '../shell/writeGuard.tsx'
import { AddParentDialog } from './parents/AddParentDialog.tsx'
import { ParentsList } from './parents/ParentsList.tsx'
import { ParentsToolbar } from './parents/ParentsToolbar.tsx'
import { isFiltered, PARENT_FILTERS, type ParentPageFilters } from './parents/parentFilters.ts'
import { useParentPages } from './parents/useParentPages.ts'

function ParentsPage() {
  const { activeInstituteId } = useInstituteContext()
  const address = useAddressFilters(PARENT_FILTERS)
  // Another institute starts afresh, with no dialog left open over its rows.
  return <ParentDirectory key={activeInstituteId} {...address} />
}

function ParentDirectory({ filters, setFilters }: AddressFilters<ParentPageFilters>) {
  const institute = useInstituteContext()
  const { guardWriteAction } = useWriteGuard()
  const [isAdding, setIsAdding] = useState(false)
  const canWrite = resolveWritesEnabled(institute)
  const instituteId = canWrite ? institute.activeInstituteId : null
  const parents = useParentPages(filters)
  const subtitle = `${parents.countText} guardians`

  return (
    <AppShell
      title="Parent Directory"
      actions={
        canWrite && (
          <Button type="button" variant="primary" onClick={() => guardWriteAction(() => setIsAdding(true))}>
            <UserPlus aria-hidden="true" /> Add Parent
          </Button>
        )
      }
    >
      <ModuleHero eyebrow="People" title={MODULE_LABELS.parents} subtitle={subtitle} />
      <Card>
        <ParentsToolbar filters={filters} onFilter={setFilters} />
        <ParentsList
          parents={parents}
          canWrite={canWrite}
          emptyHint={isFiltered(filters) ? 'Try another search or status filter.' : 'No guardians yet'}
        />
      </Card>
      {instituteId && isAdding && <AddParentDialog instituteId={instituteId} onClose={() => setIsAdding(false)} />}
    </AppShell>
  )
}

export { ParentsPage as component }
